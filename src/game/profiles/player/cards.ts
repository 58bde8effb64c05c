import $ from 'jquery';
import { profileModal } from '../../application/navigation/screens';
import type { CardDefinitions } from '../../cards/table';

declare module '../../cards/table' {
  interface InlineCards extends PlayerCards {}
}
export interface PlayerCards {
  /** Shows the player whom `ProfileModalView` has loaded. */
  view_user_profile: undefined;
}

export const playerCards: CardDefinitions<PlayerCards> = {
  view_user_profile: {
    template: 'profile_card_template',
    context: 'profile_modal_view',
    vars: () => ({ content_html: profileModal().content() }),
    drawn: () => void profileModal().setElement($('#profile_modal_content')),
  },
};
