import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';
import type { QuestList } from '../answers';

export interface QuestPurchase {
  txn: boolean;
  itm_prchs?: boolean;
  items?: object[];
  msg?: string;
  /** The class "land-buy": the player earns too little. */
  act?: { class?: string };
}

declare module '../../../framework/names' {
  interface Answers {
    /** Buys all that the adventure still asks for. */
    [path: `do_quest_buy/${string}`]: Envelope & { quest_response?: QuestPurchase };
    /** Where the item is to be found. Without `quests` it is in the list that the player sees. */
    [path: `find_quest_by_item/${string}`]: Envelope & {
      quests?: QuestList;
      l_id?: Numeric;
      q_id?: Numeric;
    };
  }
}
