import { OrrinMobile } from '../../application';
import type { Item, Prize } from '../../shell/rewards';

interface Bundle {
  /** The first one is drawn large. */
  rewards: Item[];
  /** Descriptions of the contents. */
  lines?: string[];
  /** `class` holds a colour, and the class that the card's `taps` listen to. */
  button?: { title: string; class: string; id: string | number; campaign_id?: string | number };
  /** Details of each reward, for the back of the card. */
  details?: { id: string | number; entries: object[] };
}

/** Combines several rewards into one prize. */
export const bundlePrize = ({ rewards: [main, ...others], ...rest }: Bundle): Prize => ({
  src: '',
  ...main,
  below_html: OrrinMobile.framework.html('reward_bundle_template', {
    ...rest,
    others: others.map(({ src, qty }) => ({ src, qty })),
  }),
});
