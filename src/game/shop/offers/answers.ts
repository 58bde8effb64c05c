import type { RoutedAnswer } from '../../application/answers';
import type { Count } from '../../shell';
import type { ShopItem, Vital } from '../items/answers';

export interface OfferedItem extends ShopItem {
  /** When the offer ends, in words. */
  exp?: string;
}

/** All is paid with favor points. */
export interface Offers {
  items?: OfferedItem[];
  vitals?: Vital[];
  /** Chieftains for hire. */
  generals?: Chieftain[];
  /** What the items on sale are reduced by, in percent. */
  discount_range?: { low: Count; high: Count };
}

interface Chieftain extends Vital {
  color: string;
  desc: string;
  src: string;
  icon: string;
}

export interface OffersAnswer extends RoutedAnswer {
  offers?: Offers;
}

declare module '../../../framework/names' {
  interface Answers {
    'load_offers_new/': OffersAnswer;
  }
}
