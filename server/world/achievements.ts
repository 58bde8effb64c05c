import { PICTURES } from '../hosts/addresses';
import { keep } from './index';
import { addToRecord, type Player } from './player';

/** What achievements are for, as the player chooses among them. */
export const CATEGORIES = { quest: 'Adventures', battle: 'Battles', player: 'Renown' };
export type Category = keyof typeof CATEGORIES;

export interface Achievement {
  id: number;
  name: string;
  /** The address of its picture. */
  src: string;
  /** The skill and favor points that it brings. */
  skl?: number;
  ofr?: number;
  /** Whether the player has it, where that can be seen at any time. All others are earned by `earn`. */
  isEarned?(player: Player): boolean;
}

/** The address of the picture with that name. */
export const pictureOf = (name: string): string => `${PICTURES}achievements/${name}.png`;

export interface Group {
  category: Category;
  name: string;
  achievements: Achievement[];
}

/** Those of all features. */
export const GROUPS: Group[] = [];
export const addAchievements = (...groups: Group[]): void => void GROUPS.push(...groups);

const earned = keep((_player: Player) => new Set<number>());

export const hasEarned = (player: Player, { id, isEarned }: Achievement): boolean =>
  isEarned ? isEarned(player) : earned(player).has(id);

/** Rewards the player, and tells them. Once: later calls do nothing. */
export function earn(player: Player, id: number, msg: string): void {
  const group = GROUPS.find(({ achievements }) => achievements.some((each) => each.id === id));
  const achievement = group?.achievements.find((each) => each.id === id);
  if (!group || !achievement || earned(player).has(id)) return;
  const { src, skl = 0, ofr = 0 } = achievement;
  earned(player).add(id);
  player.skillPoints += skl;
  player.favorPoints += ofr;
  player.alerts.push({ a_id: id, cat: group.category, src, msg, skl_pts: skl, ofr_pts: ofr });
}

export const allAchievements = (): Achievement[] => GROUPS.flatMap(({ achievements }) => achievements);
export const countEarned = (player: Player, achievements = allAchievements()): number =>
  achievements.filter((achievement) => hasEarned(player, achievement)).length;

addToRecord((player) => ({ ach: countEarned(player), ach_max: allAchievements().length }));
