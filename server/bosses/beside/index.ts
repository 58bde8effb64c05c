import { favours } from './favours';
import { feed } from './feed';
import { insight } from './insight';
import { sharing } from './sharing';

/** What there is beside the fight. */
export const beside = [favours, feed, insight, sharing].flat();
