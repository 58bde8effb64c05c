import type { Markup } from '../../../framework/names';
import { ZEPLanguage } from '../../plugins';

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
  /** A class with a picture, in place of the title. */
  header_banner_image_class?: string;
  omit_close_button?: boolean;
  content_html: Markup;
  /** Side by side, together as wide as the card. */
  buttons?: FrameButton[];
  /** A heavy frame, for what is precious. */
  metal?: 'gold';
  bg_class?: 'grey-bg' | 'black-bg';
  modal_override_class?: string;
}

interface FrameButton {
  title: string;
  /** Its colour, and the name by which its tap is known. */
  class: string;
  icon?: string;
}

export const gotIt = (): FrameButton => ({
  title: ZEPLanguage.fetch('card.ok_got_it'),
  class: 'ember bb_close_inline_card',
});

/** For new items: the way to the armoury, or on. */
export const armOrGoOn = (): FrameButton[] => [
  { title: ZEPLanguage.fetch('card.arm_items'), class: 'ember arm_item' },
  { title: ZEPLanguage.fetch('card.cont'), class: 'frost bb_close_inline_card' },
];

/** Names the price in favor points. */
export const spend = (price: number | string, name: string): FrameButton => ({
  title: `${price} ${ZEPLanguage.fetch('global.credit')}`,
  class: `gold ${name}`,
  icon: 'icon-credit',
});
