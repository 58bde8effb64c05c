import type { Markup } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import { ZEPLanguage } from '../../plugins';
import type { ZEPView } from '../../views/zep-view';
import type { InlineCard } from '../card';

export { drawFaceDownPrizes, revealAllButton } from './face-down';
export { prizeCard } from './prize-card';

/**
 * Variables of `generic_modal_template`: a card with a title, content that scrolls, and buttons.
 *
 *   vars: (quest, host): Frame => ({
 *     title: quest.name,
 *     content_html: host.markup('quest_story_template', 'quest', quest),
 *     buttons: [gotItButton()],
 *   }),
 */
export interface Frame {
  title?: string;
  /** Description below the title. */
  desc?: string;
  omit_close_button?: boolean;
  content_html: Markup;
  /** Drawn side by side below the content. */
  buttons?: FrameButton[];
  /** Covers the whole screen, for prizes. Set by `prizeCard`. */
  won?: boolean;
}

export interface FrameButton {
  title: string;
  /** A colour, and the class that the card's `taps` listen to. */
  class: string;
  icon?: string;
  /** Text on the button's corner, such as "x3". */
  badge?: string;
  id?: string;
  /** A data attribute, such as `{ key: 'uid', value: member.u_id }` for `data-uid`. */
  data?: { key: string; value: string | number };
}

export const gotItButton = (name = ''): FrameButton => ({
  title: ZEPLanguage.fetch('card.ok_got_it'),
  class: `ember bb_close_inline_card ${name}`,
});

/**
 * Returns a question with the buttons "No", which closes the card, and "Yes":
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

/** Makes a card around an existing view, which draws itself and handles its own taps. */
export const viewCard = <Data>(
  view: (data: Data) => ZEPView,
  frame?: (data: Data) => Omit<Frame, 'content_html'>,
): InlineCard<Data> => ({
  template: 'generic_modal_template',
  vars: (data) => ({ ...frame?.(data) }),
  drawn(host, data) {
    const content = view(data);
    host.$('#generic_modal_content').append(content.el);
    // jQuery removed the view's event handlers together with its previous card.
    content.delegateEvents();
  },
});

export const continueButton = (colour: string): FrameButton => ({
  title: ZEPLanguage.fetch('card.cont'),
  class: `${colour} bb_close_inline_card`,
});

/** Buttons for cards with new items. */
export const armOrContinueButtons = (): FrameButton[] => [
  { title: ZEPLanguage.fetch('card.arm_items'), class: 'ember arm_item' },
  continueButton('frost'),
];

/** A button with a price in favor points. */
export const priceButton = (price: number | string, name: string): FrameButton => ({
  title: `${OrrinMobile.commaSplitNumber(price)} ${ZEPLanguage.fetch('global.credit')}`,
  class: `gold ${name}`,
  icon: 'icon-credit',
});
