import type { Answers, Path } from '../../framework/names';
import { drawCard } from '../shell/cards';
import { showRefusal } from '../shell/panels';
import type { FieldOf } from '../views/refusals';
import type { InlineCard } from './card';

const OPTIONS = { can_queue: true, dont_track: true, suppress_load_fn: true };

/**
 * A card that the server has something to say to first. The player can leave meanwhile. Without an answer it
 * closes by itself, as it does after a refusal, and an answer that comes too late draws nothing. What the card is
 * opened with may decide on it:
 *
 *   raid_boss: asking('load_raid_keys/', ({ theme }) => ({ template: TEMPLATES[theme] })),
 *
 * An answer without the field that the card can't do without is a refusal, too.
 */
export function cardFromAnswer<P extends Path, Data = undefined>(
  path: P,
  card: InlineCard<Answers[P]> | ((data: Data) => InlineCard<Answers[P]>),
  expects?: FieldOf<Answers[P]>,
): InlineCard<Data> {
  return {
    template: 'inline_card_loading_template',
    // The next lesson may wait for this card, so beginners can't close it.
    vars: (_data, { model }) => ({ in_ftue: model.isInFtue() }),
    async drawn(host, data) {
      const { el } = host;
      const next = typeof card === 'function' ? card(data) : card;
      const refused = (msg?: string) => {
        host.dismissCard();
        showRefusal(msg);
      };
      await host.ask(path, (_, answer) => drawCard(host, next, answer), { ...OPTIONS, expects, refused });
      if (el.querySelector('#inline_card_loading') && el.isConnected) host.dismissCard();
    },
  };
}
