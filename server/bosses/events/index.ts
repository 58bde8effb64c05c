import './deeds';
import { raidBounties } from './bounties';
import { raidGames, raidGamesAtHome } from './games';
import { guildRaids } from './guilds';
import { raidMedals } from './medals';
import { raidShop } from './shop';
import { raidTotals } from './totals';

/** What goes on beside the raids, from week to week. */
export const events = [guildRaids, raidBounties, raidGames, raidGamesAtHome, raidMedals, raidShop, raidTotals].flat();
