// A guild's points are the sum of its members' gamer points.
import type { World } from '../world';
import { createPeriodStore, DAY, HOUR, now, WEEK } from '../world/clock';
import { DAILY_LIMITS, pointsToday, whenScored } from '../world/gamer-points';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';

const sumOf = (points: object): number => Object.values(points).reduce((sum, count) => sum + count, 0);

/** Most points that a member can earn in a day and in a season, which lasts a week. */
export const MAX_DAILY_POINTS = sumOf(DAILY_LIMITS);
export const MAX_SEASON_POINTS = (MAX_DAILY_POINTS * WEEK) / DAY;

interface Season {
  points: number;
  last: number;
  /** Points from all seasons before this one. */
  before: number;
}
export interface PointTotals {
  today: number;
  season: number;
  lastSeason: number;
  allTime: number;
}

const seasons = createPeriodStore(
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

export function pointsOf({ neighbours }: World, player: Player): PointTotals {
  if (neighbours.includes(player)) return neighbourPoints(player);
  const { points: season, last: lastSeason, before } = seasons(player);
  return { today: sumOf(pointsToday(player)), season, lastSeason, allTime: season + before };
}

/** Computes a neighbour's points from the current time. They earn some every hour, and more at a higher level. */
function neighbourPoints({ level, id }: Player): PointTotals {
  const made = (seconds: number) =>
    Math.min(MAX_DAILY_POINTS, Math.floor(((seconds / HOUR) * (level * 10 + (id % 7) * 120)) / 10) * 10);
  const today = made(now() % DAY);
  const season = Math.floor((now() % WEEK) / DAY) * made(DAY) + today;
  const lastSeason = (WEEK / DAY) * made(DAY);
  return { today, season, lastSeason, allTime: season + level * lastSeason };
}

export function pointsOfGuild(world: World, { members }: Guild): PointTotals {
  const all = [...members].map((member) => pointsOf(world, member));
  const sum = (kind: keyof PointTotals) => all.reduce((total, points) => total + points[kind], 0);
  return { today: sum('today'), season: sum('season'), lastSeason: sum('lastSeason'), allTime: sum('allTime') };
}

/** Returns the guild's rank in the last season, starting at 1. */
export function rankOf(world: World, guild: Guild): number {
  const { lastSeason } = pointsOfGuild(world, guild);
  return 1 + [...world.guilds.values()].filter((other) => pointsOfGuild(world, other).lastSeason > lastSeason).length;
}
