import { opens, standIn } from '../../shell/stand-in';

declare module '../../../framework/names' {
  interface ViewKeys {
    game_alert_view: 'GameAlertView';
  }
}

export const GameAlertView = standIn('Alerts', {
  /** One kind of them, if not all. */
  render: opens<[kind?: 'boost']>('game_alerts_view'),
});
