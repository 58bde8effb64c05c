import { settings } from './settings';

/** By target, environment, sign-in ("fb" or "tp") and name. */
type Ids = Record<string, Record<string, Record<string, Record<string, string>>>>;

const leaderboard_ids: Ids = settings.leaderboards;
const achievement_ids: Ids = settings.achievements;

/** Ids at the device's game service. */
export const gameServices = { leaderboard_ids, achievement_ids };
