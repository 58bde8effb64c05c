import _ from 'underscore';
import { OrrinMobile } from '../../application';
import type { HomeAnswer } from '../../application/answers';
import { ZEPLanguage } from '../../plugins';
import { flagIn, isEmpty, listOf, type Numeric, numberIn } from '../../views/server-values';
import type { BattlePass, Calendar, ClanStats } from './answers';
import { canOfferApp } from './app-offer';

const MAX_RIVALS_SHOWN = 99;

export type HomeData = ReturnType<typeof buildTemplateData>;

/** Converts the answer into variables for the template. */
export function buildTemplateData(whole: HomeAnswer) {
  // The server may send an empty record for a missing value, which would draw an empty row.
  const answer: HomeAnswer = _.omit(whole, isEmpty);
  const { stats, bosses_badge, calendar, battle_pass } = answer;
  return {
    ...answer,
    mobile_web: canOfferApp(),
    battle_pass: battle_pass && { ...battle_pass, user_progress: hideMissingTier(battle_pass.user_progress) },
    stats: stats && formatStats(stats),
    battle_royale_enabled: whole.stats && flagIn(answer.battle_royale_enabled),
    bosses_count: typeof bosses_badge === 'string' && Number.parseInt(bosses_badge, 10) > 0 && bosses_badge,
    ...calendarData(listOf(calendar)),
  };
}

/** Removes `next_tier` on the last tier, where the server repeats the current one. */
const hideMissingTier = (progress?: BattlePass['user_progress']) =>
  progress && {
    ...progress,
    next_tier: numberIn(progress.next_tier) > numberIn(progress.curr_tier) && progress.next_tier,
  };

function formatStats(stats: ClanStats) {
  const { formatNumber } = OrrinMobile;
  const { rival_count, hired_generals, max_hired, friend_generals, max_friend } = stats;
  const rivals = numberIn(rival_count);
  const inventory = INVENTORY.flatMap((key) =>
    key in stats ? { val: stats[key], label: ZEPLanguage.fetch(`home.${key}`) } : [],
  );
  return {
    ...stats,
    income: formatNumber(stats.income),
    upkeep: formatNumber(stats.upkeep),
    battle_wins: formatNumber(stats.battle_wins),
    battle_kills: formatNumber(stats.battle_kills),
    rival_count: rivals >= MAX_RIVALS_SHOWN ? `${MAX_RIVALS_SHOWN}+` : rivals,
    hired_full: isEqual(hired_generals, max_hired),
    recruit_full: isEqual(friend_generals, max_friend),
    inventory,
    inv_double: inventory.length === 2,
  };
}
const INVENTORY = ['inv_weapons', 'inv_clan', 'inv_vehicles', 'inv_armour'] as const;

const isEqual = (one: Numeric, other: Numeric): boolean => numberIn(one) === numberIn(other);

/** Summarises the running calendars: whether a key is available, or else the seconds until the next one. */
function calendarData(calendars: Calendar[]) {
  const pending = calendars.filter(({ time_left }) => time_left !== null);
  const has_calendar_shots = pending.some(({ has_shots }) => flagIn(has_shots));
  return {
    has_pending_calendars: pending.length > 0,
    has_calendar_shots,
    next_shot: !has_calendar_shots && Math.max(0, ...pending.map(({ next_shot }) => numberIn(next_shot))),
  };
}
