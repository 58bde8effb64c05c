import { covers, standIn } from '../../shell/stand-in';

declare module '../../../framework/names' {
  interface ViewKeys {
    boost_view: 'BoostView';
  }
}

export const BoostView = standIn('Boosts', { render: covers<[mode?: 'use' | 'send']>('boosts_modal_view') });
