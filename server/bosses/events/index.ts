import './deeds';
import { raidBounties } from './bounties';
import { raidShop } from './shop';
import { raidTotals } from './totals';

/** What goes on beside the raids, from week to week. */
export const events = [raidBounties, raidShop, raidTotals].flat();
