import type { Texts } from '../../framework/names';
import { OrrinMobile, player } from '../application';
import { formatFull } from '../application/formatting/number-formats';
import { gamerPoints } from '../models/gamer-points';
import { ZEPLanguage } from '../plugins';
import type { ImageKey } from '../plugins/zep-image-manager';
import { isTruthy, type Numeric, percentOf } from '../views/server-values';
import type { GoalsState } from './state';

interface Kind {
  id: string;
  /** The class by which a tap knows where it leads. */
  link: string;
  /** The id of what a lock takes away. */
  circle?: string;
  picture: ImageKey;
  tint: 'gold' | 'frost' | 'moss' | 'ember';
  /** Nothing for a goal that the player doesn't have. */
  look(state: GoalsState): Look | undefined;
}

interface Look {
  link?: string;
  heading?: string;
  title: string;
  /** The title comes in capitals. */
  is_loud?: boolean;
  note?: string;
  /** In whole percent. */
  percent?: number;
  done?: boolean;
  /** So many wait. */
  badge?: number;
  /** The time until the next one stands behind the note. */
  is_timed?: boolean;
  /** Of a run. */
  days?: Numeric;
}

const text = (key: Texts['goals']): string => ZEPLanguage.fetch(`goals.${key}`);
const outOf = (part: unknown, whole: unknown, unit: string): string =>
  `${formatFull(part)} / ${formatFull(whole)} ${unit}`;

/** In the order in which the page lists them. */
const KINDS: Kind[] = [
  {
    id: 'goals_daily_achievement',
    link: 'bb_faction_quest',
    picture: 'goal_guild',
    tint: 'frost',
    look() {
      const { fq_title: title, fq_prog, fq_max, fq_prog_type: unit, in_faction } = player().attributes;
      if (!title || in_faction === false) return undefined;
      const percent = percentOf(fq_prog, fq_max);
      const note = outOf(fq_prog, fq_max, unit || text('completed'));
      return { heading: text('faction_quests'), title, note, percent, ...(!unit && { link: 'bb_achievement' }) };
    },
  },
  {
    id: 'daily_reward_goal',
    link: 'daily_rewards',
    picture: 'goal_reward',
    tint: 'gold',
    look({ reward_data }) {
      const { has_collected_today, days_current: days } = reward_data || {};
      // The first levels have no reward: their record may still hold a free ticket.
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
    look: ({ has_season }) =>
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
    look() {
      const { earned, max, percent, done } = gamerPoints().total;
      return { title: text('gamer_points'), is_loud: true, note: outOf(earned, max, text('gp')), percent, done };
    },
  },
  {
    id: 'goals_daily_quest',
    link: 'bb_daily_quest',
    circle: 'goal_circle_element',
    picture: 'goal_quests',
    tint: 'ember',
    look: ({ daily_quest }) => loot(daily_quest, 'daily_quests'),
  },
  {
    id: 'goals_loot_chest',
    link: 'bb_loot_chest',
    circle: 'loot_chest_circle_element',
    picture: 'goal_chests',
    tint: 'ember',
    look: ({ loot_chest }) => loot(loot_chest, 'loot_chest'),
  },
  {
    id: 'goals_daily_achievement',
    link: 'bb_achievement',
    picture: 'default_ach_icon',
    tint: 'moss',
    look() {
      const { ach, ach_max } = player().attributes;
      return { title: text('ach'), note: outOf(ach, ach_max, text('completed')), percent: percentOf(ach, ach_max) };
    },
  },
];

function loot(count: number | false, goal: 'daily_quests' | 'loot_chest'): Look | undefined {
  if (!count || count < 0 || !OrrinMobile.framework.config('loot_enabled')) return undefined;
  return { title: text(`${goal}_title`), note: text(`${goal}_sub_title`), badge: count };
}

type GoalRow = Omit<Kind, 'look' | 'picture'> & Look & { src: string };

export const goalsOf = (state: GoalsState, pictureOf: (key: ImageKey) => string): GoalRow[] =>
  KINDS.flatMap(({ look, picture, ...kind }) => {
    const shown = look(state);
    return shown ? [{ ...kind, src: pictureOf(picture), percent: 0, ...shown }] : [];
  });
