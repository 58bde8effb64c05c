import type { Answers, Path } from '../../framework/names';
import { drawCard } from '../shell/cards';
import type { FieldOf } from '../views/refusals';
import type { InlineCard } from './card';

const OPTIONS = { can_queue: true, dont_track: true, suppress_load_fn: true };

/**
 * Makes a card that loads its data from `path` before it is drawn. Until then it shows that it is loading. It closes if
 * the player closes it, or if the request fails or is refused. To choose the card by the data that it is opened with,
 * pass a function:
 *
 *   raid_boss: cardFromAnswer('load_raid_keys/', ({ theme }) => ({ template: TEMPLATES[theme] })),
 *
 * `expects` names a field that the card needs. An answer without it counts as refused.
 */
export function cardFromAnswer<P extends Path, Data = undefined>(
  path: P,
  card: InlineCard<Answers[P]> | ((data: Data) => InlineCard<Answers[P]>),
  expects?: FieldOf<Answers[P]>,
): InlineCard<Data> {
  return {
    template: 'inline_card_loading_template',
    // Beginners can't close the card, because the next lesson of the tutorial may depend on it.
    vars: (_data, { model }) => ({ in_ftue: model.isInFtue() }),
    async drawn(host, data) {
      const { el } = host;
      const next = typeof card === 'function' ? card(data) : card;
      const refused = (msg?: string) => host.closeRefused(msg);
      await host.ask(path, (_, answer) => drawCard(host, next, answer), { ...OPTIONS, expects, refused });
      if (el.querySelector('#inline_card_loading') && el.isConnected) host.dismissCard();
    },
  };
}
