import type { DailyQuestList } from '../../src/game/daily-quests/answers';
import { answers } from '../answers';
import { DAY, secondsLeftIn } from '../world/clock';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { pastRecord, questRecord } from './records';
import { dailyQuestsOf, MAX_QUESTS, reroll } from './rules';

export const dailyQuests = answers({
  'view_daily_quest_list/': ({ player }) => list(player),
  'reroll_daily_quest/:quest': ({ player }, id) => {
    const reason = reroll(player, Number(id));
    return reason ? refusal(reason) : list(player);
  },
});

function list(player: Player): DailyQuestList {
  const { quests, past, rerolls } = dailyQuestsOf(player);
  return {
    quest_maximum: MAX_QUESTS,
    daily_quests: quests.map(questRecord),
    rerolls,
    quest_history: past.map(pastRecord),
    chest_count: player.lootChests,
    time_to_next_day: secondsLeftIn(DAY),
    time_to_second_day: secondsLeftIn(DAY) + DAY,
    time_to_third_day: secondsLeftIn(DAY) + 2 * DAY,
  };
}
