import type { Answers, Path } from '../../framework/names';
import { drawCard } from '../shell/cards';
import { refuse } from '../shell/panels';
import { refusalIn, type Verdict } from '../views/asking';
import type { InlineCard } from './card';

const OPTIONS = { can_queue: true, dont_track: true, suppress_load_fn: true };

/**
 * A card that the server has something to say to first. The player can leave meanwhile. Without an answer it
 * closes by itself, as it does after a refusal, and an answer that comes too late draws nothing. What the card is
 * opened with may decide on it:
 *
 *   raid_boss: asking('load_raid_keys/', ({ theme }) => ({ template: TEMPLATES[theme] })),
 */
export function asking<P extends Path, Data = undefined>(
  path: P,
  card: InlineCard<Answers[P]> | ((data: Data) => InlineCard<Answers[P]>),
): InlineCard<Data> {
  return {
    template: 'inline_card_loading_template',
    async drawn(host, data) {
      const { el } = host;
      const next = typeof card === 'function' ? card(data) : card;
      const show = (answer: Answers[P]) => {
        const refusal = refusalIn(answer as Verdict);
        if (!refusal) return drawCard(host, next, answer);
        host.dismissCard();
        refuse(refusal.msg);
      };
      await host.ask(path, show, OPTIONS);
      if (el.querySelector('#inline_card_loading') && el.isConnected) host.dismissCard();
    },
  };
}
