import { answers } from './answers';
import { dailyQuestsOf } from './daily-quests/rules';
import { rewardToday } from './loot/daily-rewards';

/** The goals page. Other features add their activities. */
export const goals = answers({
  'get_goals_data/': ({ player }) => ({
    rewards: rewardToday(player),
    daily_quest: dailyQuestsOf(player).quests.length,
    loot_chest: player.lootChests,
    daily_activities: [],
  }),
});
