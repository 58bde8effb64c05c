import type { Envelope } from '../../application/answers';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';
import type { Ally } from '../answers';

export interface ReceivedGift {
  id: Numeric;
  sender_id?: Numeric;
  /** Id of the item. */
  inventory_id?: Numeric;
  /** Name of the sender. */
  name: string;
  user_image?: string;
  item_image?: string;
  item_name: string;
  accepted?: unknown;
  /** Whether the player can send a gift back. */
  can_gift?: unknown;
  added_timestamp?: Numeric;
}

export interface GiftsAnswer extends Envelope {
  gifts?: ReceivedGift[];
  /** Number of gifts that the player hasn't accepted or ignored yet. */
  pending_gifts?: Numeric;
}

/** An item that the player can give away. */
export interface Gift {
  id: Numeric;
  name: string;
  img?: string;
  att?: Numeric;
  def?: Numeric;
  locked?: unknown;
}

export interface GiftTier {
  id: Numeric;
  title: string;
  first?: unknown;
  gifts?: Gift[];
}

export interface CatalogueAnswer extends Envelope {
  tiers?: GiftTier[];
  tier_count?: Numeric;
  /** The gifts of each tier. */
  gifts?: Gift[][];
  /** Whether to show the wishlist of the player who gets the gift. */
  show_wishlist?: unknown;
  wishlist?: Wish[];
}

export interface Wish {
  id: Numeric;
  name: string;
  src?: string;
  atk?: Numeric;
  def?: Numeric;
  locked?: unknown;
}

/** The result of accepting or ignoring a gift. */
export interface GiftResult extends Envelope {
  response?: RequestResult & { can_gift?: unknown };
}

interface GiftSent extends Envelope {
  /** Whether the player can try again. */
  can_gift?: unknown;
}

/** A gift that was sent back to a player. */
export interface GiftReturned {
  user_id?: Numeric;
  user_img?: string;
  gift_img?: string;
  gift_name?: string;
  /** Name of the receiver. */
  alias?: string;
  msg?: string;
  error?: unknown;
}

/** An ally who might get a gift. `can_gift` is false if the player has already sent one today. */
export type GiftTarget = Ally & { can_gift?: unknown };

export interface GiftTargetsAnswer extends Envelope {
  alliance?: GiftTarget[];
  p_curr?: Numeric;
  p_max?: Numeric;
}

type Returned = Envelope & { gifts?: Record<string, GiftReturned> };

declare module '../../../framework/names' {
  interface Answers {
    'get_gifts/': GiftsAnswer;
    'view_gift_send/': CatalogueAnswer;
    'get_wishlist/': Envelope & { wishlist?: Wish[] };
    /** Followed by the item's id and the place on the list, from 0. */
    [path: `swap_wishlist_item/${string}`]: Envelope;
    /** Followed by the ids of the sender and the item. */
    [path: `do_accept_gift/${string}`]: GiftResult;
    [path: `do_ignore_gift/${string}`]: GiftResult;
    do_accept_gift_all: GiftResult;
    /** Followed by the receiver's id. The server chooses the item. */
    [path: `do_send_dynamic_gift/${string}`]: GiftSent;
    /** Followed by the ids of the item and the receiver. */
    [path: `send_single_gift/${string}`]: GiftSent;
    /** Followed by the item's id. The form holds the receivers. */
    [path: `send_multi_gifts/${string}`]: GiftSent;
    /** Sends a gift back to all players whose gifts or boosts were accepted. */
    'send_all_gifts/': Returned;
    send_all_gifts: Returned;
    /** Followed by page and sort order. */
    [path: `load_gift_support_squad/${string}`]: GiftTargetsAnswer;
  }
}
