/*
 * Defines two cards that open the settings screen at different panes. Both ask for the same answer
 * and draw it with the same view; only the pane and the optional context differ. The declaration
 * adds them to the table of inline cards.
 */
import type { NoData } from '../../../framework/events';
import type { Context } from '../../application/navigation/contexts';
import { screen } from '../../application/navigation/screens';
import { cardFromAnswer } from '../../cards/card-from-answer';
import type { CardDefinitions } from '../../cards/table';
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
  cardFromAnswer('get_mobile_settings/', {
    template: 'settings_card_template',
    screen: 'settings',
    context,
    // The pane is fixed when the card is defined; the answer arrives with each opening.
    drawn: (_, answer) => settings().render(answer, pane),
  });

export const accountCards: CardDefinitions<AccountCards> = {
  game_settings: settingsAt('audio', 'settings_view'),
  fight_settings: settingsAt('fight'),
};
