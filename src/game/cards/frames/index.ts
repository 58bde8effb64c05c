import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import type { ZEPView } from '../../views/zep-view';
import type { InlineCard } from '../card';

export { drawFaceDownPrizes as layFaceDown, revealAllButton as revealAll } from './face-down';
export { prizeCard } from './prize-card';

/**
 * What `generic_modal_template` draws: a card whose middle scrolls between its title and its buttons.
 *
 *   vars: (quest, host): Frame => ({
 *     title: quest.name,
 *     content_html: host.markup('quest_story_template', 'quest', quest),
 *     buttons: [gotIt()],
 *   }),
 */
export interface Frame {
  title?: string;
  /** A line below the title. */
  desc?: string;
  omit_close_button?: boolean;
  content_html: Markup;
  /** Side by side, together as wide as the card. */
  buttons?: FrameButton[];
  /** Covers the screen and shines. `prizeCard` sets it. */
  won?: boolean;
}

export interface FrameButton {
  title: string;
  /** Its colour, and the name by which its tap is known. */
  class: string;
  icon?: string;
  /** On its corner: "x3". */
  badge?: string;
  id?: string;
  /** A data attribute: `{ key: 'uid', value: member.u_id }`. */
  data?: { key: string; value: string | number };
}

export const gotItButton = (name = ''): FrameButton => ({
  title: ZEPLanguage.fetch('card.ok_got_it'),
  class: `ember bb_close_inline_card ${name}`,
});

/**
 * A question with two answers, of which "No" closes the card:
 *
 *   vars: () => questionFrame(title, text, { class: 'ember bb_leave_match' }),
 */
export const questionFrame = (
  title: string,
  text: string,
  yes: Omit<FrameButton, 'title'> & { title?: string },
): Frame => ({
  title,
  content_html: OrrinMobile.framework.html('card_question_template', { text }),
  buttons: [
    { title: ZEPLanguage.fetch('card.no'), class: 'grey bb_close_inline_card' },
    { title: ZEPLanguage.fetch('card.yes'), ...yes },
  ],
});

/** A card around a view of another feature, which draws itself and keeps its own taps. */
export const viewCard = <Data>(
  view: (data: Data) => ZEPView,
  frame?: (data: Data) => Omit<Frame, 'content_html'>,
): InlineCard<Data> => ({
  template: 'generic_modal_template',
  vars: (data) => ({ ...frame?.(data) }),
  drawn(host, data) {
    const held = view(data);
    host.$('#generic_modal_content').append(held.el);
    // The card that it lay in before has taken them along.
    held.delegateEvents();
  },
});

export const continueButton = (colour: string): FrameButton => ({
  title: ZEPLanguage.fetch('card.cont'),
  class: `${colour} bb_close_inline_card`,
});

/** For new items: the way to the armoury, or on. */
export const armOrContinueButtons = (): FrameButton[] => [
  { title: ZEPLanguage.fetch('card.arm_items'), class: 'ember arm_item' },
  continueButton('frost'),
];

/** Names the price in favor points. */
export const priceButton = (price: number | string, name: string): FrameButton => ({
  title: `${OrrinMobile.commaSplitNumber(price)} ${ZEPLanguage.fetch('global.credit')}`,
  class: `gold ${name}`,
  icon: 'icon-credit',
});
