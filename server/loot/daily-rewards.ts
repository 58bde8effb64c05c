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
import { find } from './treasures';

const FROM_LEVEL = 5;

/** What each day of a run brings: a chest, or so many cards. */
const RUN: ('chest' | number)[] = [1, 1, 2, 'chest', 2, 3, 'chest'];

const WISHES: Partial<Record<string, string>> = table({ energy: 'Energy', stamina: 'Stamina' });

interface Visits {
  preference: string;
  /** Days collected without a gap. */
  run: number;
  /** The last of them, counted from 1970. */
  last: number;
}
const visitsOf = createStore((_player: Player): Visits => ({ preference: 'none', run: 0, last: 0 }));

/** A missed day begins anew, and so does a whole run. */
function rewardsOf(player: Player) {
  const visits = visitsOf(player);
  const isCollected = visits.last === today();
  if (!isCollected && (visits.last < today() - 1 || visits.run === RUN.length)) visits.run = 0;
  return { visits, isCollected, day: isCollected ? Math.max(visits.run - 1, 0) : visits.run };
}

const isOpen = ({ level, extraFields }: Player): boolean => level >= FROM_LEVEL || Boolean(extraFields.ftue_key);

const rewards = answers({
  'get_daily_reward_data/': ({ player }) => record(player),
  'collect_daily_rewards/': ({ player }) => collect(player),
  'get_daily_reward_collect_before_confirm_details/': ({ player }) => details(rewardsOf(player).day),
  'get_daily_reward_preference_confirm_details/:preference': ({ player }, preference) =>
    details(preference === 'none' ? 0 : visitsOf(player).run % RUN.length),
  'update_daily_reward_preference/:preference': ({ player }, preference) => {
    const { visits, isCollected } = rewardsOf(player);
    if (!isCollected) return refusal('Collect your reward first.');
    if (preference !== 'none' && !WISHES[preference]) return refusal('The gods have no such reward.');
    if (preference === 'none') visits.run = 0;
    visits.preference = preference;
    return record(player);
  },
});

export const isRewardWaiting = (player: Player): boolean =>
  isOpen(player) && !player.extraFields.ftue_key && !rewardsOf(player).isCollected;

/** Below the first levels there is none. */
export function rewardToday(player: Player): DailyReward {
  const { isCollected, day } = rewardsOf(player);
  return isOpen(player) ? { has_collected_today: isCollected, days_current: day + 1 } : {};
}

/** Greets who has something to collect. */
const greeting = extendAnswers({
  'load_home_new/': ({ player }) => (isRewardWaiting(player) ? { daily_rewards: record(player) } : {}),
});

export const dailyRewards = [rewards, greeting].flat();

function collect(player: Player): Collection {
  const { visits, isCollected, day } = rewardsOf(player);
  if (!isOpen(player)) return refusal(`The gods will notice you at level ${FROM_LEVEL}.`);
  if (isCollected) return refusal('You have had your reward for today.');
  visits.run += 1;
  visits.last = today();
  const has_collected_today = true;
  const reward = RUN[day];
  if (typeof reward !== 'number') {
    player.lootChests += 1;
    return { has_collected_today, collection_results: { reward_type: 'lootchest', name: NAME, image: PICTURE } };
  }
  const wish = WISHES[visits.preference];
  const finds = Array.from({ length: reward }, (_, card) =>
    find(player, ({ name }) => !wish || card > 0 || name === wish),
  );
  return { has_collected_today, collection_results: { reward_type: 'item', rewards: finds } };
}

function record(player: Player): DailyRewards {
  const { visits, isCollected, day } = rewardsOf(player);
  if (!isOpen(player)) return { maintenance_msg: `The gods will notice you at level ${FROM_LEVEL}.` };
  return {
    preference: visits.preference,
    has_collected_today: isCollected,
    time_rem: secondsLeftIn(DAY),
    daily_rewards_details: RUN.map((_, index) => ({
      day_text: `Day ${index + 1}`,
      image: look(index).image,
      card_desc: look(index).name,
      collected: index < visits.run,
      is_current_day: index === day,
    })),
    timer_box_text: 'Next reward in',
  };
}

const look = (day: number) =>
  RUN[day] === 'chest'
    ? {
        name: 'Loot Chest',
        image: `<img src="${PICTURES}loot/${day === RUN.length - 1 ? 'violet_' : ''}locked_chest.png">`,
      }
    : { name: 'Mystery Item', image: `<img src="${PICTURES}loot/swap_bag.png">` };

function details(day: number): RewardDetails {
  const { name, image } = look(day);
  return { image, desc: `<b>${name}</b>` };
}
