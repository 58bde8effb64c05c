// Gamer points, until profiles count them: so far only adventures bring some.
import type { World } from '../world';
import { DAY, HOUR, keepFor, now, WEEK } from '../world/clock';
import { whenDone } from '../world/deeds';
import type { Guild } from '../world/guilds';
import type { Player } from '../world/player';

export const MOST_A_DAY = 1500;
export const MOST_A_SEASON = (MOST_A_DAY * WEEK) / DAY;
const AN_ADVENTURE = 25;

export interface Points {
  today: number;
  season: number;
  lastSeason: number;
  ever: number;
}

interface Season {
  points: number;
  last: number;
  /** In all seasons before this one. */
  before: number;
}

const days = keepFor(DAY, (_player: Player) => ({ points: 0 }));
const seasons = keepFor(
  WEEK,
  (_player: Player, { points = 0, before = 0 }: Partial<Season> = {}): Season => ({
    points: 0,
    last: points,
    before: before + points,
  }),
);

whenDone((player, { adventures = 0 }) => {
  const points = Math.min(adventures * AN_ADVENTURE, MOST_A_DAY - days(player).points);
  days(player).points += points;
  seasons(player).points += points;
});

export function pointsOf({ neighbours }: World, player: Player): Points {
  if (neighbours.includes(player)) return byTheClock(player);
  const { points: season, last: lastSeason, before } = seasons(player);
  return { today: days(player).points, season, lastSeason, ever: season + before };
}

/** Neighbours make some each hour, the better the more. */
function byTheClock({ level, id }: Player): Points {
  const made = (seconds: number) => Math.min(MOST_A_DAY, Math.floor((seconds / HOUR) * (level + (id % 7) * 11)));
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
