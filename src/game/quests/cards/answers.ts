import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';
import type { QuestList } from '../answers';

export interface QuestPurchase {
  txn: boolean;
  itm_prchs?: boolean;
  items?: object[];
  msg?: string;
  /** The class "land-buy" means that the player's income is too low. */
  act?: { class?: string };
}

declare module '../../../framework/names' {
  interface Answers {
    /** Buys all items that the player lacks for the quest. */
    [path: `do_quest_buy/${string}`]: Envelope & { quest_response?: QuestPurchase };
    /** Finds the quest that drops an item. Without `quests` it belongs to the player's current location. */
    [path: `find_quest_by_item/${string}`]: Envelope & {
      quests?: QuestList;
      l_id?: Numeric;
      q_id?: Numeric;
    };
  }
}
