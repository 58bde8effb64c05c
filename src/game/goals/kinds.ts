import type { Texts } from '../../framework/names';
import { OrrinMobile, player } from '../application';
import { formatFull } from '../application/formatting/number-formats';
import { gamerPoints } from '../models/gamer-points';
import { ZEPLanguage } from '../plugins';
import type { ImageKey } from '../plugins/zep-image-manager';
import { isTruthy, type Numeric, percentOf } from '../views/server-values';
import type { GoalsState } from './state';

interface GoalKind {
  id: string;
  /** CSS class that decides what a tap opens. */
  link: string;
  /** Id of the part that is hidden while the goal is locked. */
  circle?: string;
  picture: ImageKey;
  tint: 'gold' | 'frost' | 'moss' | 'ember';
  /** Returns undefined if the player doesn't have this goal. */
  contentFor(state: GoalsState): GoalContent | undefined;
}

interface GoalContent {
  link?: string;
  heading?: string;
  title: string;
  /** Set if the title's text is in capitals, which are then shown in normal case. */
  is_loud?: boolean;
  note?: string;
  /** Progress in whole percent. */
  percent?: number;
  done?: boolean;
  /** Number of things to do or collect. */
  badge?: number;
  /** Whether a countdown to the next day follows the note. */
  is_timed?: boolean;
  /** Number of the day in the current series of rewards. */
  days?: Numeric;
}

const text = (key: Texts['goals']): string => ZEPLanguage.fetch(`goals.${key}`);
const progressText = (part: unknown, whole: unknown, unit: string): string =>
  `${formatFull(part)} / ${formatFull(whole)} ${unit}`;

/** All goals, in the order of the list. */
const GOALS: GoalKind[] = [
  {
    id: 'goals_daily_achievement',
    link: 'bb_faction_quest',
    picture: 'goal_guild',
    tint: 'frost',
    contentFor() {
      const { fq_title: title, fq_prog, fq_max, fq_prog_type: unit, in_faction } = player().attributes;
      if (!title || in_faction === false) return undefined;
      const percent = percentOf(fq_prog, fq_max);
      const note = progressText(fq_prog, fq_max, unit || text('completed'));
      return { heading: text('faction_quests'), title, note, percent, ...(!unit && { link: 'bb_achievement' }) };
    },
  },
  {
    id: 'daily_reward_goal',
    link: 'daily_rewards',
    picture: 'goal_reward',
    tint: 'gold',
    contentFor({ reward_data }) {
      const { has_collected_today, days_current: days } = reward_data || {};
      // Players on the first levels have no reward, although their record may contain a free lottery ticket.
      if (has_collected_today === undefined && days === undefined) return undefined;
      const done = isTruthy(has_collected_today);
      const title = `${text('daily_reward')} - ${text('day')} ${days ?? ''}`;
      return { days, title, is_loud: true, note: text('next_in'), is_timed: true, done, ...(done && { percent: 100 }) };
    },
  },
  {
    id: 'goals_faction_season',
    link: 'bb_faction_season',
    circle: 'faction_circle_element',
    picture: 'xp_coin',
    tint: 'gold',
    contentFor: ({ has_season }) =>
      has_season
        ? { title: text('faction_season_title'), note: text('faction_season_sub_title'), percent: 100, badge: 1 }
        : undefined,
  },
  {
    id: 'gp_goal',
    link: 'daily_gp',
    circle: 'gp_circle_element',
    picture: 'goal_points',
    tint: 'gold',
    contentFor() {
      const { earned, max, percent, done } = gamerPoints().total;
      return { title: text('gamer_points'), is_loud: true, note: progressText(earned, max, text('gp')), percent, done };
    },
  },
  {
    id: 'goals_daily_quest',
    link: 'bb_daily_quest',
    circle: 'goal_circle_element',
    picture: 'goal_quests',
    tint: 'ember',
    contentFor: ({ daily_quest }) => lootGoal(daily_quest, 'daily_quests'),
  },
  {
    id: 'goals_loot_chest',
    link: 'bb_loot_chest',
    circle: 'loot_chest_circle_element',
    picture: 'goal_chests',
    tint: 'ember',
    contentFor: ({ loot_chest }) => lootGoal(loot_chest, 'loot_chest'),
  },
  {
    id: 'goals_daily_achievement',
    link: 'bb_achievement',
    picture: 'default_ach_icon',
    tint: 'moss',
    contentFor() {
      const { ach, ach_max } = player().attributes;
      return {
        title: text('ach'),
        note: progressText(ach, ach_max, text('completed')),
        percent: percentOf(ach, ach_max),
      };
    },
  },
];

function lootGoal(count: number | false, goal: 'daily_quests' | 'loot_chest'): GoalContent | undefined {
  if (!count || count < 0 || !OrrinMobile.framework.config('loot_enabled')) return undefined;
  return { title: text(`${goal}_title`), note: text(`${goal}_sub_title`), badge: count };
}

type GoalRow = Omit<GoalKind, 'contentFor' | 'picture'> & GoalContent & { src: string };

export const goalsOf = (state: GoalsState, pictureOf: (key: ImageKey) => string): GoalRow[] =>
  GOALS.flatMap(({ contentFor, picture, ...kind }) => {
    const content = contentFor(state);
    return content ? [{ ...kind, src: pictureOf(picture), percent: 0, ...content }] : [];
  });
