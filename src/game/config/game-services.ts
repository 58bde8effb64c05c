import { settings } from './settings';

/** Ids by platform, environment, kind of sign-in ("fb" or "tp") and name. */
type Ids = Record<string, Record<string, Record<string, Record<string, string>>>>;

const leaderboard_ids: Ids = settings.leaderboards;
const achievement_ids: Ids = settings.achievements;

/** Ids of leaderboards and achievements on the game services of the devices. */
export const gameServices = { leaderboard_ids, achievement_ids };
