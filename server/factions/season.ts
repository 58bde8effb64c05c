import type { SeasonAnswer } from '../../src/game/factions/season/answers';
import { answers, extendAnswers } from '../answers';
import type { World } from '../world';
import { createPeriodStore, WEEK } from '../world/clock';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { MAX_SEASON_POINTS, pointsOf, pointsOfGuild, rankOf } from './points';

/** Whether the player has collected the reward for the last season. */
const payouts = createPeriodStore(WEEK, (_player: Player) => ({ isTaken: false }));

/** Members who scored last season earn experience: the higher their guild finished, the larger the share of a level. */
function rewardFor(world: World, player: Player): SeasonAnswer['gp'] {
  const { guild, experienceNeeded } = player;
  if (!guild || payouts(player).isTaken || !pointsOf(world, player).lastSeason) return undefined;
  const rank = rankOf(world, guild);
  const done = pointsOfGuild(world, guild).lastSeason / (guild.members.size * MAX_SEASON_POINTS);
  return {
    rank,
    season_percent: Math.floor(100 * done),
    reward: Math.ceil((experienceNeeded * (done + 1 / rank)) / 2),
  };
}

export const season = [
  extendAnswers({ 'get_goals_data/': ({ world, player }) => ({ season: rewardFor(world, player) !== undefined }) }),
  answers({
    'collect_faction_season_rewards/': ({ world, player }) => {
      const gp = rewardFor(world, player);
      if (!gp) return refusal('You have no reward to collect from last season.');
      payouts(player).isTaken = true;
      player.gainExperience(Number(gp.reward));
      return { txn: true, xp: gp.reward, gp };
    },
  }),
].flat();
