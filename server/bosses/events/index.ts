import './deeds';
import { raidBounties } from './bounties';
import { raidGames, raidGamesAtHome } from './games';
import { raidShop } from './shop';
import { raidTotals } from './totals';

/** What goes on beside the raids, from week to week. */
export const events = [raidBounties, raidGames, raidGamesAtHome, raidShop, raidTotals].flat();
