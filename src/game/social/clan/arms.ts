import type { ClanArms } from '../../cards/progress/answers';
import { numberIn } from '../../views/server-values';

/** Pairs of fields: how many the clan has, and how many it could have. */
const PAIRS = [
  ['user_armed_count', 'slot_count'],
  ['armor_count', 'max_armor'],
  ['weapon_count', 'max_weapons'],
  ['soldier_count', 'max_soldiers'],
  ['vehicle_count', 'max_vehicles'],
] as const;

/** Returns whether the clan could bring more weapons or soldiers into a fight. */
export const canCarryMore = (arms: ClanArms = {}): boolean =>
  PAIRS.some(([has, most]) => arms[has] !== undefined && numberIn(arms[has]) !== numberIn(arms[most]));
