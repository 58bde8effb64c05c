import './stats';
import { raidBounties } from './bounties';
import { raidGames, raidGamesAtHome } from './games';
import { guildRaids } from './guilds';
import { raidMedals } from './medals';
import { raidShop } from './shop';
import { raidTotals } from './totals';

/** Weekly events around raids. */
export const events = [guildRaids, raidBounties, raidGames, raidGamesAtHome, raidMedals, raidShop, raidTotals].flat();
