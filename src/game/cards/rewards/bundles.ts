import { OrrinMobile } from '../../application';
import type { Item, Prize } from '../../shell/rewards';

interface Bundle {
  /** The first is the one that matters. */
  rewards: Item[];
  /** What it holds, in words. */
  lines?: string[];
  /** A word for its button's colour, and the name by which its tap is known. */
  button?: { title: string; class: string; id: string | number; campaign_id?: string | number };
  /** What the back of the card tells of each. */
  details?: { id: string | number; entries: object[] };
}

/** Several things on one card. */
export const bundle = ({ rewards: [main, ...others], ...rest }: Bundle): Prize => ({
  src: '',
  ...main,
  below_html: OrrinMobile.framework.html('reward_bundle_template', {
    ...rest,
    others: others.map(({ src, qty }) => ({ src, qty })),
  }),
});
