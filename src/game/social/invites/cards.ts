import type { NoData } from '../../../framework/events';
import type { InlineCard } from '../../cards/card';
import { cardFromAnswer } from '../../cards/card-from-answer';
import type { CardDefinitions } from '../../cards/table';
import { tip } from './screens';

declare module '../../cards/table' {
  interface InlineCards extends HiredCards {}
}
export interface HiredCards {
  hired_tip_modal: NoData;
  hired_purchase: { el: HTMLElement };
  hired_upgrade: { el: HTMLElement };
}

export const hiredCards: CardDefinitions<HiredCards> = {
  hired_tip_modal: cardFromAnswer(
    'generals_tip_modal/',
    {
      template: 'generals_tip_modal_template',
      texts: 'invite',
      drawn: (_host, answer) => tip().render(answer),
    },
    'hired_count',
  ),
  hired_purchase: frame('inline_card_hired_purchase'),
  hired_upgrade: frame('inline_card_hired_upgrade'),
};

/** Returns a card that shows the element of another view. That view also closes the card. */
function frame(screen: string): InlineCard<{ el: HTMLElement }> {
  return {
    template: 'inline_card_loading_template',
    screen,
    drawn: (host, { el }) => void host.$el.empty().append(el),
  };
}
