import type { Markup } from '../../../framework/names';
import { type Amount, drawRows, type Prize } from '../../shell';
import type { InlineCard } from '../card';
import type { InlineCardView } from '../inline-card-view';
import type { Frame, FrameButton } from './index';

interface Winnings {
  title: string;
  /** Nothing to celebrate: the card is one like others. */
  is_calm?: boolean;
  /** The picture of who has won, for a crown above it. */
  winner?: string;
  /** Nothing shines around the prizes. */
  is_plain?: boolean;
  /** The number on the laurels. */
  crest?: number;
  msg?: string;
  /** What that line ends with, in gold. */
  source?: string;
  /** The id of that line. */
  msg_id?: string;
  /** It belongs to the player now. */
  collected?: boolean;
  facts?: { value: number | string; name: string }[];
  gains?: Amount[];
  prizes: Prize[];
  /** Below them. */
  more_html?: Markup;
  buttons?: FrameButton[];
  omit_close_button?: boolean;
}

/** A card that shines, for what was won or is there to be taken. */
export const prizeCard = <Data>(
  tell: (data: Data, host: InlineCardView) => Winnings,
): Required<Pick<InlineCard<Data>, 'template' | 'vars' | 'drawn'>> => ({
  template: 'generic_modal_template',
  vars(data, host): Frame {
    const { title, is_calm, buttons, omit_close_button, ...winnings } = tell(data, host);
    const rays = winnings.prizes.find(({ best }) => best)?.rarity;
    const content_html = host.framework.html('prize_card_template', { ...winnings, rays });
    return { won: !is_calm, title, buttons, omit_close_button, content_html };
  },
  drawn(host, data) {
    drawRows(host, '#card_prizes', 'PrizeRowView', [{ prizes: tell(data, host).prizes }]);
  },
});
