// The battle pass in the form in which the client reads it.
import type { BattlePassAnswer, Challenge, Reward, Tier } from '../../src/game/battle-pass/answers';
import type { BattlePass } from '../../src/game/shell/home/answers';
import { PICTURES } from '../hosts/addresses';
import { DAY, HOUR, MINUTE, now, SEASON, secondsLeftIn } from '../world/clock';
import { ITEMS } from '../world/items';
import type { Player } from '../world/player';
import { challengesFor, earnedBy, payoutAfter } from './challenges';
import { TIERS } from './rewards';
import {
  actionsDoneBy,
  hasTaken,
  isPremium,
  passOf,
  type Side,
  TIER_EXPERIENCE,
  tiersDone,
  UNLOCK_PRICE,
} from './rules';

export const SEASON_NAME = 'The Long Night';

/** Returns the progress for the home screen. */
export function summary(player: Player): BattlePass {
  const { curr_tier, earned, isComplete } = progress(player);
  return {
    is_active: true,
    name: 'Battle Pass',
    event_info: SEASON_NAME,
    end_ts: now() + secondsLeftIn(SEASON),
    time_remaining: timeLeft(),
    user_progress: {
      curr_tier,
      next_tier: Math.min(curr_tier + 1, TIERS.length),
      curr_xp_to_tier: earned,
      total_xp_to_tier: TIER_EXPERIENCE,
      curr_tier_xp_progress_percent: isComplete ? 100 : (100 * earned) / TIER_EXPERIENCE,
    },
  };
}

export function battlePassRecord(player: Player): BattlePassAnswer {
  const { experience } = passOf(player);
  const { curr_tier, earned, isComplete } = progress(player);
  const all = TIERS.length;
  return {
    header_banner_url: `${PICTURES}seasons/drakkar.png`,
    event_info: SEASON_NAME,
    time_remaining: timeLeft(),
    is_active: true,
    is_premium: isPremium(player),
    curr_tier,
    prev_tier: isComplete ? all : curr_tier - 1,
    num_tiers: all,
    is_all_complete: isComplete,
    curr_xp_progress: experience,
    max_xp_progress: all * TIER_EXPERIENCE,
    total_progress_percent: (100 * experience) / (all * TIER_EXPERIENCE),
    tier_percent: Array.from({ length: all + 1 }, (_, tier) => (100 * tier) / all),
    curr_xp_to_tier: earned,
    total_xp_to_tier: TIER_EXPERIENCE,
    needed_xp_to_tier: TIER_EXPERIENCE - earned,
    unlock_tier_fp_cost: UNLOCK_PRICE,
    info_modal: {
      title: SEASON_NAME,
      subtitle: 'It is dark until spring. Keep busy.',
      desc: 'Complete challenges to earn experience. Each tier that you reach has a reward for you.',
      desc_2: 'From level 10 on, you get the premium rewards, too.',
      desc_3: "Collect your rewards before the season ends, or you'll lose them.",
    },
    tiers: TIERS.map((_, index) => tierRecord(player, index + 1)),
  };
}

function progress(player: Player) {
  const done = tiersDone(player);
  const isComplete = done === TIERS.length;
  const curr_tier = isComplete ? done : done + 1;
  const earned = isComplete ? TIER_EXPERIENCE : passOf(player).experience % TIER_EXPERIENCE;
  return { curr_tier, earned, isComplete };
}

function timeLeft(): string {
  const left = secondsLeftIn(SEASON);
  const hours = `${Math.floor((left % DAY) / HOUR)} hours`;
  return left < DAY
    ? `${hours}, ${Math.floor((left % HOUR) / MINUTE)} minutes remain`
    : `${Math.floor(left / DAY)} days, ${hours} remain`;
}

function tierRecord(player: Player, tier: number): Tier {
  const part = passOf(player).experience / TIER_EXPERIENCE - tier + 1;
  return {
    tier,
    tier_title: `Tier ${tier}`,
    is_complete: tier <= tiersDone(player),
    progress_percent: Math.round(100 * Math.min(1, Math.max(0, part))),
    regular: rewardRecord(player, tier, 'regular'),
    premium: rewardRecord(player, tier, 'premium'),
  };
}

function rewardRecord(player: Player, tier: number, side: Side): Reward | undefined {
  const reward = TIERS[tier - 1]?.[side];
  if (!reward) return undefined;
  const { title, pictures: images, item, info } = reward;
  const has_collected = hasTaken(player, tier, side);
  const isOpen = tier <= tiersDone(player) && (side === 'regular' || isPremium(player));
  return {
    title,
    images,
    is_inv_item: Boolean(item),
    needs_info_modal: Boolean(info),
    info_modal_lang: info,
    ...(item && { att: ITEMS[item].attack, def: ITEMS[item].defence }),
    can_collect: isOpen && !has_collected,
    has_collected,
  };
}

export function challengeRecords(player: Player): Challenge[] {
  return challengesFor(player).map((challenge) => {
    const { type, title, times: req } = challenge;
    const count = actionsDoneBy(player).get(challenge) ?? 0;
    const completed = Math.floor(count / req);
    return {
      type,
      title,
      progress: count % req,
      req,
      percent_complete: Math.floor((100 * (count % req)) / req),
      num_x_completed: completed,
      xp_payout: payoutAfter(challenge, completed),
      xp_earned: earnedBy(challenge, completed),
    };
  });
}
