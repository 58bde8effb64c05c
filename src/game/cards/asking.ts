import type { NoData } from '../../framework/events';
import type { Answers, Path } from '../../framework/names';
import { drawCard } from '../shell/cards';
import type { InlineCard } from './card';

const OPTIONS = { can_queue: true, dont_track: true, suppress_load_fn: true };

/**
 * A card that the server has something to say to first. The player can leave meanwhile. Without an answer it
 * closes by itself, and an answer that comes too late draws nothing.
 */
export function asking<P extends Path>(path: P, card: InlineCard<Answers[P]>): InlineCard<NoData> {
  return {
    template: 'inline_card_loading_template',
    async drawn(host) {
      const { el } = host;
      await host.ask(path, (answer) => drawCard(host, card, answer), OPTIONS);
      if (el.querySelector('#inline_card_loading') && el.isConnected) host.dismissCard();
    },
  };
}
