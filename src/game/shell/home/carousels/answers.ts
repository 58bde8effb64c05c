import type { Envelope, RoutedAnswer } from '../../../application/answers';
import type { Numeric } from '../../../views/server-values';

/** A banner of the configuration or of the server. */
export interface BannerRecord {
  /** Its identity, and a style class. */
  class_id: string;
  order?: Numeric;
  /** The promoted game's number. */
  g_id?: Numeric;
  /** The request that a tap sends. */
  link?: PromoLink;
  /** Addresses of the picture, and of a small one in the corner. */
  bg_src?: string;
  tag?: string;
  /** Seconds until the event ends. */
  time?: Numeric;
}

/** The server's own choice of a path. */
export type PromoLink = string & { promo: true };

/** Times are seconds from now. */
export interface CarouselData extends Envelope {
  promo?: BannerRecord[];
  raid?: { time?: Numeric; raid_id?: Numeric };
  blitz?: { is_active: boolean; time?: Numeric };
  battle_royale?: { time: Numeric; show_timer: boolean };
  battle_pass?: { time?: Numeric; custom?: { event_info: string } };
}

declare module '../../../../framework/names' {
  interface Answers {
    'get_carousel_data/': CarouselData;
    [path: PromoLink]: RoutedAnswer;
  }
}
