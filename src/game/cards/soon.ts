import type { InlineCard } from './card';

// Cards that the game doesn't have yet. They stand in the `later.ts` of the feature that brings them.

type Later<K extends string> = Record<K, InlineCard<unknown>>;

/** Those that a tap opens say so: nobody should tap in vain. */
export const soon = <K extends string>(...keys: K[]): Later<K> =>
  table(keys, {
    template: 'inline_card_modal_template',
    vars: () => ({ msg: 'This part of the game is still to come.' }),
  });

/** Those that open by themselves are left out without a word. */
export const unseen = <K extends string>(...keys: K[]): Later<K> =>
  table(keys, { template: 'inline_card_loading_template', drawn: (host) => void host.dismissCard(true) });

const table = <K extends string>(keys: K[], card: InlineCard<unknown>): Later<K> =>
  Object.fromEntries(keys.map((key) => [key, card])) as Later<K>;
