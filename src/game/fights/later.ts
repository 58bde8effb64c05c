import { standIn, tells } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    fight_drop_view: 'FightDropView';
  }
}

export const FightDropView = standIn('Battle Drops', { preRender: tells() });
