import { PICTURES } from '../hosts/addresses';
import { createStore } from './index';
import { addToRecord, type Player } from './player';
import { whenVeteran } from './veterans';

/** Categories that the player can choose from. */
export const CATEGORIES = { quest: 'Adventures', battle: 'Battles', player: 'Renown' };
export type Category = keyof typeof CATEGORIES;

export interface Achievement {
  id: number;
  name: string;
  /** URL of the picture. */
  src: string;
  /** Skill points as a reward. */
  skl?: number;
  /** Favor points as a reward. */
  ofr?: number;
  /** Checks the player's current state. Achievements without this check are awarded with `earn`. */
  isEarned?(player: Player): boolean;
}

/** Returns the URL of an achievement's picture. */
export const achievementPictureOf = (name: string): string => `${PICTURES}achievements/${name}.png`;

export interface AchievementSection {
  category: Category;
  name: string;
  achievements: Achievement[];
}

/** The achievements of all features. */
export const ACHIEVEMENT_SECTIONS: AchievementSection[] = [];
export const addAchievements = (...groups: AchievementSection[]): void => void ACHIEVEMENT_SECTIONS.push(...groups);

const earned = createStore((_player: Player) => new Set<number>());

export const hasEarned = (player: Player, { id, isEarned }: Achievement): boolean =>
  isEarned ? isEarned(player) : earned(player).has(id);

/** Awards an achievement and announces it to the player. Does nothing if they already have it. */
export function earn(player: Player, id: number, msg: string): void {
  const group = ACHIEVEMENT_SECTIONS.find(({ achievements }) => achievements.some((each) => each.id === id));
  const achievement = group?.achievements.find((each) => each.id === id);
  if (!group || !achievement || earned(player).has(id)) return;
  const { src, skl = 0, ofr = 0 } = achievement;
  earned(player).add(id);
  player.skillPoints += skl;
  player.favorPoints += ofr;
  player.alerts.push({ a_id: id, cat: group.category, src, msg, skl_pts: skl, ofr_pts: ofr });
}

export const allAchievements = (): Achievement[] => ACHIEVEMENT_SECTIONS.flatMap(({ achievements }) => achievements);
export const countEarned = (player: Player, achievements = allAchievements()): number =>
  achievements.filter((achievement) => hasEarned(player, achievement)).length;

addToRecord((player) => ({ ach: countEarned(player), ach_max: allAchievements().length }));

whenVeteran((player) => {
  for (const { id } of allAchievements()) earn(player, id, '');
});
