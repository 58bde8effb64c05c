import { opens, standIn } from '../../shell/stand-in';

declare module '../../../framework/names' {
  interface ViewKeys {
    game_alert_view: 'GameAlertView';
  }
}

export const GameAlertView = standIn('Alerts', { render: opens('game_alerts_view') });
