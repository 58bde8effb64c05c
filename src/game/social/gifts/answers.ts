import type { Envelope } from '../../application/answers';
import type { RequestResult } from '../../views/refusals';
import type { Numeric } from '../../views/server-values';
import type { Ally } from '../answers';

export interface ReceivedGift {
  id: Numeric;
  sender_id?: Numeric;
  /** The item. */
  inventory_id?: Numeric;
  /** Who has sent it. */
  name: string;
  user_image?: string;
  item_image?: string;
  item_name: string;
  accepted?: unknown;
  /** One may be sent back. */
  can_gift?: unknown;
  added_timestamp?: Numeric;
}

export interface GiftsAnswer extends Envelope {
  gifts?: ReceivedGift[];
  /** How many wait for an answer. */
  pending_gifts?: Numeric;
}

/** Something to give away. */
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
  /** The same gifts, tier by tier. */
  gifts?: Gift[][];
  /** What the one player wants for whom it was asked. */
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

/** What came of a received gift. */
export interface GiftAnswered extends Envelope {
  response?: RequestResult & { can_gift?: unknown };
}

interface GiftSent extends Envelope {
  /** Another try may do. */
  can_gift?: unknown;
}

/** For each player who has got one. */
export interface GiftReturned {
  user_id?: Numeric;
  user_img?: string;
  gift_img?: string;
  gift_name?: string;
  /** Who it went to, and what came of it. */
  alias?: string;
  msg?: string;
  error?: unknown;
}

/** Who has had one of the player today can't get another. */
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
    /** The item and the place on the list, from 0. */
    [path: `swap_wishlist_item/${string}`]: Envelope;
    /** Who has sent it, and the item. */
    [path: `do_accept_gift/${string}`]: GiftAnswered;
    [path: `do_ignore_gift/${string}`]: GiftAnswered;
    do_accept_gift_all: GiftAnswered;
    /** To this player, whatever the server finds fit. */
    [path: `do_send_dynamic_gift/${string}`]: GiftSent;
    /** The item and the player. */
    [path: `send_single_gift/${string}`]: GiftSent;
    /** The item. */
    [path: `send_multi_gifts/${string}`]: GiftSent;
    /** To everybody whose favours the player has accepted. */
    'send_all_gifts/': Returned;
    send_all_gifts: Returned;
    /** Page and order. */
    [path: `load_gift_support_squad/${string}`]: GiftTargetsAnswer;
  }
}
