import type { Markup } from '../../../framework/names';
import { type Amount, drawRows, type Prize } from '../../shell';
import type { InlineCard } from '../card';
import type { InlineCardView } from '../inline-card-view';
import type { Frame, FrameButton } from './index';

interface PrizeCardContent {
  title: string;
  /** Draws an ordinary card instead of a full-screen one, for example after a defeat. */
  is_ordinary?: boolean;
  /** Picture of the winner, drawn with a crown. */
  winner?: string;
  /** Draws no rays behind the prizes. */
  omit_rays?: boolean;
  /** Number in the laurel wreath, such as the player's rank. */
  crest?: number;
  msg?: string;
  /** End of the message, in gold. */
  source?: string;
  /** Element id of the message. */
  msg_id?: string;
  /** Shows a check mark, because the player has received the prizes. */
  collected?: boolean;
  facts?: { value: number | string; name: string }[];
  gains?: Amount[];
  prizes: Prize[];
  /** Markup below the prizes. */
  more_html?: Markup;
  buttons?: FrameButton[];
  omit_close_button?: boolean;
}

/** Makes a full-screen card for prizes that the player has won or can collect. */
export const prizeCard = <Data>(
  contentOf: (data: Data, host: InlineCardView) => PrizeCardContent,
): Required<Pick<InlineCard<Data>, 'template' | 'vars' | 'drawn'>> => ({
  template: 'generic_modal_template',
  vars(data, host): Frame {
    const { title, is_ordinary, buttons, omit_close_button, ...winnings } = contentOf(data, host);
    const rays = winnings.prizes.find(({ best }) => best)?.rarity;
    const content_html = host.framework.html('prize_card_template', { ...winnings, rays });
    return { won: !is_ordinary, title, buttons, omit_close_button, content_html };
  },
  drawn(host, data) {
    drawRows(host, '#card_prizes', 'PrizeRowView', [{ prizes: contentOf(data, host).prizes }]);
  },
});
