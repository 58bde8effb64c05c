// The gamer points of all members are their guild's.
import type { World } from '../world';
import { DAY, HOUR, keepFor, now, WEEK } from '../world/clock';
import { MOST, pointsToday, whenScored } from '../world/gamer-points';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';

const sumOf = (points: object): number => Object.values(points).reduce((sum, count) => sum + count, 0);

/** A season lasts a week. */
export const MOST_A_DAY = sumOf(MOST);
export const MOST_A_SEASON = (MOST_A_DAY * WEEK) / DAY;

interface Season {
  points: number;
  last: number;
  /** In all seasons before this one. */
  before: number;
}
export interface Points {
  today: number;
  season: number;
  lastSeason: number;
  ever: number;
}

const seasons = keepFor(
  WEEK,
  (_player: Player, { points = 0, before = 0 }: Partial<Season> = {}): Season => ({
    points: 0,
    last: points,
    before: before + points,
  }),
);

whenScored((player, points) => {
  seasons(player).points += points;
});

export function pointsOf({ neighbours }: World, player: Player): Points {
  if (neighbours.includes(player)) return byTheClock(player);
  const { points: season, last: lastSeason, before } = seasons(player);
  return { today: sumOf(pointsToday(player)), season, lastSeason, ever: season + before };
}

/** Neighbours make some each hour, the better the more. */
function byTheClock({ level, id }: Player): Points {
  const made = (seconds: number) =>
    Math.min(MOST_A_DAY, Math.floor(((seconds / HOUR) * (level * 10 + (id % 7) * 120)) / 10) * 10);
  const today = made(now() % DAY);
  const season = Math.floor((now() % WEEK) / DAY) * made(DAY) + today;
  const lastSeason = (WEEK / DAY) * made(DAY);
  return { today, season, lastSeason, ever: season + level * lastSeason };
}

export function pointsOfGuild(world: World, { members }: Guild): Points {
  const all = [...members].map((member) => pointsOf(world, member));
  const sum = (kind: keyof Points) => all.reduce((total, points) => total + points[kind], 0);
  return { today: sum('today'), season: sum('season'), lastSeason: sum('lastSeason'), ever: sum('ever') };
}

/** Its place among all guilds in the last season. */
export function rankOf(world: World, guild: Guild): number {
  const { lastSeason } = pointsOfGuild(world, guild);
  return 1 + [...world.guilds.values()].filter((other) => pointsOfGuild(world, other).lastSeason > lastSeason).length;
}
