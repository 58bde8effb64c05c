import type { NoData } from '../../../framework/events';
import type { Context } from '../../application/navigation/contexts';
import { screen } from '../../application/navigation/screens';
import { asking } from '../../cards/asking';
import type { Family } from '../../cards/table';
import type { Pane } from '../settings/settings-view';

declare module '../../cards/table' {
  interface InlineCards extends AccountCards {}
}
export interface AccountCards {
  game_settings: NoData;
  fight_settings: NoData;
}

const settings = screen('settings_view', 'SettingsView');

const settingsAt = (pane: Pane, context?: Context) =>
  asking('get_mobile_settings/', {
    template: 'settings_card_template',
    screen: 'settings',
    context,
    drawn: (_, answer) => settings().render(answer, pane),
  });

export const accountCards: Family<AccountCards> = {
  game_settings: settingsAt('audio', 'settings_view'),
  fight_settings: settingsAt('fight'),
};
