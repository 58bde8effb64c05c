import type { SeasonAnswer } from '../../src/game/factions/season/answers';
import { adds, answers } from '../answers';
import type { World } from '../world';
import { keepFor, WEEK } from '../world/clock';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { MOST_A_SEASON, pointsOf, pointsOfGuild, rankOf } from './points';

/** For the season before this one. */
const pay = keepFor(WEEK, (_player: Player) => ({ isTaken: false }));

/** Of a guild's season have all who have done something for it. The better it did, the more of a level that is. */
function rewardFor(world: World, player: Player): SeasonAnswer['gp'] {
  const { guild, needed } = player;
  if (!guild || pay(player).isTaken || !pointsOf(world, player).lastSeason) return undefined;
  const rank = rankOf(world, guild);
  const done = pointsOfGuild(world, guild).lastSeason / (guild.members.size * MOST_A_SEASON);
  return { rank, season_percent: Math.floor(100 * done), reward: Math.ceil((needed * (done + 1 / rank)) / 2) };
}

export const season = [
  adds({ 'get_goals_data/': ({ world, player }) => ({ season: rewardFor(world, player) !== undefined }) }),
  answers({
    'collect_faction_season_rewards/': ({ world, player }) => {
      const gp = rewardFor(world, player);
      if (!gp) return refusal('The last season has brought you nothing.');
      pay(player).isTaken = true;
      player.gainExperience(Number(gp.reward));
      return { txn: true, xp: gp.reward, gp };
    },
  }),
].flat();
