import { answers } from './answers';
import { boardOf } from './daily-quests/rules';
import { rewardToday } from './loot/daily-rewards';

/** Features add what else there is to do. */
export const goals = answers({
  'get_goals_data/': ({ player }) => ({
    rewards: rewardToday(player),
    daily_quest: boardOf(player).quests.length,
    loot_chest: player.lootChests,
    daily_activities: [],
  }),
});
