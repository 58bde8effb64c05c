import type { DailyReward } from '../../src/game/goals/answers';
import type { Collection, DailyRewards, RewardDetails } from '../../src/game/loot/daily-rewards/answers';
import { answers, extendAnswers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { createStore } from '../world';
import { DAY, secondsLeftIn, today } from '../world/clock';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { table } from '../world/table';
import { NAME, PICTURE } from './chests';
import { drawTreasure } from './treasures';

const FROM_LEVEL = 5;

/** Rewards for each day of a series: a chest, or a number of cards. */
const SERIES: ('chest' | number)[] = [1, 1, 2, 'chest', 2, 3, 'chest'];

const PREFERENCES: Partial<Record<string, string>> = table({ energy: 'Energy', stamina: 'Stamina' });

interface Progress {
  preference: string;
  /** Number of days in a row on which the player has collected a reward. */
  daysInRow: number;
  /** Last day on which the player collected a reward, counted from 1970. */
  last: number;
}
const progressOf = createStore((_player: Player): Progress => ({ preference: 'none', daysInRow: 0, last: 0 }));

/** Returns the player's progress. A new series begins after a missed day or the last reward. */
function rewardsOf(player: Player) {
  const progress = progressOf(player);
  const isCollected = progress.last === today();
  if (!isCollected && (progress.last < today() - 1 || progress.daysInRow === SERIES.length)) progress.daysInRow = 0;
  return { progress, isCollected, day: isCollected ? Math.max(progress.daysInRow - 1, 0) : progress.daysInRow };
}

const isUnlocked = ({ level, extraFields }: Player): boolean => level >= FROM_LEVEL || Boolean(extraFields.ftue_key);

const rewards = answers({
  'get_daily_reward_data/': ({ player }) => record(player),
  'collect_daily_rewards/': ({ player }) => collect(player),
  'get_daily_reward_collect_before_confirm_details/': ({ player }) => details(rewardsOf(player).day),
  'get_daily_reward_preference_confirm_details/:preference': ({ player }, preference) =>
    details(preference === 'none' ? 0 : progressOf(player).daysInRow % SERIES.length),
  'update_daily_reward_preference/:preference': ({ player }, preference) => {
    const { progress, isCollected } = rewardsOf(player);
    if (!isCollected) return refusal('Collect your reward first.');
    if (preference !== 'none' && !PREFERENCES[preference]) return refusal("This reward isn't available.");
    if (preference === 'none') progress.daysInRow = 0;
    progress.preference = preference;
    return record(player);
  },
});

export const isRewardWaiting = (player: Player): boolean =>
  isUnlocked(player) && !player.extraFields.ftue_key && !rewardsOf(player).isCollected;

/** Returns today's reward for the goals page. Players below the required level have none. */
export function rewardToday(player: Player): DailyReward {
  const { isCollected, day } = rewardsOf(player);
  return isUnlocked(player) ? { has_collected_today: isCollected, days_current: day + 1 } : {};
}

/** Opens the daily rewards on the home screen if the player can collect one. */
const greeting = extendAnswers({
  'load_home_new/': ({ player }) => (isRewardWaiting(player) ? { daily_rewards: record(player) } : {}),
});

export const dailyRewards = [rewards, greeting].flat();

function collect(player: Player): Collection {
  const { progress, isCollected, day } = rewardsOf(player);
  if (!isUnlocked(player)) return refusal(`Daily rewards start at level ${FROM_LEVEL}.`);
  if (isCollected) return refusal("You've already collected today's reward.");
  progress.daysInRow += 1;
  progress.last = today();
  const has_collected_today = true;
  const reward = SERIES[day];
  if (typeof reward !== 'number') {
    player.lootChests += 1;
    return { has_collected_today, collection_results: { reward_type: 'lootchest', name: NAME, image: PICTURE } };
  }
  const preferred = PREFERENCES[progress.preference];
  const finds = Array.from({ length: reward }, (_, card) =>
    drawTreasure(player, ({ name }) => !preferred || card > 0 || name === preferred),
  );
  return { has_collected_today, collection_results: { reward_type: 'item', rewards: finds } };
}

function record(player: Player): DailyRewards {
  const { progress, isCollected, day } = rewardsOf(player);
  if (!isUnlocked(player)) return { maintenance_msg: `Daily rewards start at level ${FROM_LEVEL}.` };
  return {
    preference: progress.preference,
    has_collected_today: isCollected,
    time_rem: secondsLeftIn(DAY),
    daily_rewards_details: SERIES.map((_, index) => ({
      day_text: `Day ${index + 1}`,
      image: previewOf(index).image,
      card_desc: previewOf(index).name,
      collected: index < progress.daysInRow,
      is_current_day: index === day,
    })),
    timer_box_text: 'Next reward in',
  };
}

const previewOf = (day: number) =>
  SERIES[day] === 'chest'
    ? {
        name: 'Loot Chest',
        image: `<img src="${PICTURES}loot/${day === SERIES.length - 1 ? 'violet_' : ''}locked_chest.png">`,
      }
    : { name: 'Mystery Item', image: `<img src="${PICTURES}loot/swap_bag.png">` };

function details(day: number): RewardDetails {
  const { name, image } = previewOf(day);
  return { image, desc: `<b>${name}</b>` };
}
