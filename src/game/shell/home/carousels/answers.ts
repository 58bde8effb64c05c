import type { Envelope, RoutedAnswer } from '../../../application/answers';
import type { Numeric } from '../../../views/server-values';

/** A banner from the configuration or the server. */
export interface BannerRecord {
  /** Identifies the banner, and is also its CSS class. */
  class_id: string;
  order?: Numeric;
  /** Number of the promoted game. */
  g_id?: Numeric;
  /** Path of the request that a tap sends. */
  link?: PromoLink;
  /** URLs of the background picture, and of a small picture in the corner. */
  bg_src?: string;
  tag?: string;
  /** Seconds until the event ends. */
  time?: Numeric;
}

/** A request path that the server chose. Its type keeps it apart from other text. */
export type PromoLink = string & { promo: true };

/** Banners and events of the carousel. Times are seconds from now. */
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
