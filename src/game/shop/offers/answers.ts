import type { Envelope, RoutedAnswer } from '../../application/answers';
import type { BattlePassAnswer } from '../../battle-pass/answers';
import type { PiggyBank } from '../../models/player-record';
import type { Numeric } from '../../views/server-values';
import type { ShopItem, Vital } from '../items/answers';

export interface OfferedItem extends ShopItem {
  /** End of the offer, as text. */
  exp?: string;
}

/** Everything that is sold for favor points. */
export interface Offers {
  items?: OfferedItem[];
  vitals?: Vital[];
  /** Chieftains for hire. */
  generals?: Chieftain[];
  /** Smallest and largest discount on the items, in percent. */
  discount_range?: { low: Numeric; high: Numeric };
}

interface Chieftain extends Omit<Vital, 'target'> {
  target: `do_hire_generals/${string}`;
  color: string;
  desc: string;
  src: string;
  icon: string;
}

export interface OffersAnswer extends RoutedAnswer {
  offers?: Offers;
  battle_pass?: BattlePassAnswer | null;
  piggy_bank?: PiggyBank | null;
  reward_bundle_sale?: BundleSale | null;
}

export interface BundleSale {
  name: string;
  /** 1 for avatars. */
  type: Numeric;
  /** Seconds until the sale ends. */
  time_left: Numeric;
  assets?: { background?: string };
  reward_data?: Bundle[];
}

export interface Bundle {
  rb_id: Numeric;
  /** Favor points. */
  cost: Numeric;
  owns_item?: boolean;
  is_equipped?: boolean;
  rewards?: { display_data: { image: string; name: string; owns_item?: boolean } }[];
}

export interface BundlePurchase extends Envelope {
  txn: boolean;
  generic_rewards_data?: { name: string; image: string }[];
}

/** The answer to breaking the piggy bank. It also holds the player's next bank, which is empty. */
export interface BrokenBank extends Envelope, Partial<PiggyBank> {
  txn: boolean;
  amount_redeemed?: Numeric;
  bank_completed_image?: string;
}

declare module '../../../framework/names' {
  interface Answers {
    'load_offers_new/': OffersAnswer;
    get_piggy_bank: PiggyBank & Envelope;
    'break_piggy_bank/': BrokenBank;
    [path: `purchase_rb_sale_item/${string}`]: BundlePurchase;
  }
}
