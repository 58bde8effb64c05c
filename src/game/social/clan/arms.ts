import type { ClanArms } from '../../cards/progress/answers';
import { numberIn } from '../../views/server-values';

/** What the clan has of something, and what it could have. */
const PAIRS = [
  ['user_armed_count', 'slot_count'],
  ['armor_count', 'max_armor'],
  ['weapon_count', 'max_weapons'],
  ['soldier_count', 'max_soldiers'],
  ['vehicle_count', 'max_vehicles'],
] as const;

/** Whether the clan could bring more into a fight. */
export const isShort = (arms: ClanArms = {}): boolean =>
  PAIRS.some(([has, most]) => arms[has] !== undefined && numberIn(arms[has]) !== numberIn(arms[most]));
