import type { Board, BoardRow, BoardsAnswer } from '../src/game/leaderboards/answers';
import { answers } from './answers';
import { type PointTotals, pointsOf, pointsOfGuild } from './factions/points';
import { divisionOf } from './factions/records';
import { fightStatsOf } from './fights/rules';
import { PICTURES } from './hosts/addresses';
import { lifetimeStatsOf } from './profiles/lifetime-stats';
import type { World } from './world';
import { countEarned } from './world/achievements';
import type { Player } from './world/player';

const PAGE_SIZE = 30;

/** The client's names for the orders of each board, with the columns that they sort. The first one is the default. */
const ORDERS = {
  '': { level: 'lvl', gamer_points: 'g_pts', num_achievements: 'a_qty', bank_balance: 'cash' },
  battle: { battle_kills: 'b_kills', battle_wins: 'b_wins', hardest_punch: 'p_max_dmg' },
  bounty: {
    hitlist_kills: 'hl_kills',
    hitlist_wins: 'hl_wins',
    hitlist_max_cash: 'hl_max',
    hitlist_max_placed: 'hl_max_placed',
  },
  quest: { quests_completed: 'q_qty', quests_helped: 'q_helped' },
  boss: { boss_kills: 'bs_kills', boss_help: 'bs_help' },
  challenge: { challenge_wins: 'mg_wins', challenge_help: 'mg_help' },
} as const;
const COLUMNS = new Map<string, string>(Object.values(ORDERS).flatMap((orders) => Object.entries(orders)));

const SEASONS: Record<string, keyof PointTotals> = { current: 'season', last: 'lastSeason', all: 'allTime' };

const NAMES = ['Skadi', 'Ulf', 'Svala', 'Rolf', 'Grim', 'Astrid', 'Torgrim', 'Bersi', 'Yrsa', 'Kolbein'];
const BYNAMES = ['Longtooth', 'the Walker', 'and Silent', 'the Short', 'of Nowhere', 'Twice Drowned'];

/** Additional players who fill the boards. They don't exist in the world, so they have no profile. */
const EXTRA_PLAYERS = Array.from({ length: NAMES.length * BYNAMES.length }, (_, index): BoardRow => {
  const name = `${NAMES[index % NAMES.length]} ${BYNAMES[(index + Math.floor(index / NAMES.length)) % BYNAMES.length]}`;
  const lvl = 80 - index;
  const about = (share: number) => Math.floor((lvl * share * (7 + (index % 5))) / 10);
  return {
    uid: 0,
    name,
    lvl,
    g_pts: about(1200),
    a_qty: about(0.3),
    cash: about(9000),
    b_kills: about(4),
    b_wins: about(15),
    p_max_dmg: about(0.2),
    hl_kills: about(1),
    hl_wins: about(2),
    hl_max: about(60),
    hl_max_placed: about(80),
    q_qty: about(40),
    q_helped: about(3),
    bs_kills: about(2),
    bs_help: about(5),
    mg_wins: about(1),
    mg_help: about(1),
  };
});

const MEMORIAL: BoardRow[] = [
  { alias: 'Hrolf Nine-Lives', faction_text: '[CROW]', level: 61, time_played: '9 winters', img: faceOf('bear_head') },
  { alias: 'Grandmother Isgerd', faction_text: '[HOG]', level: 47, time_played: '11 winters', img: faceOf('hood') },
];

function faceOf(picture: string): string {
  return `${PICTURES}people/${picture}.png`;
}

const byIndex = (rows: BoardRow[]): Board => Object.fromEntries(rows.entries());

export const leaderboards = answers({
  'get_leaderboard/': ({ world, player }): BoardsAnswer => ({
    ...Object.fromEntries(
      Object.entries(ORDERS).flatMap(([category, orders]) => {
        const [sort = ''] = Object.keys(orders);
        return ['friends', 'world'].map((board) => {
          const name = category ? `${board}_${category}` : board;
          return [name, boardOf(world, player, board, sort)];
        });
      }),
    ),
    ...Object.fromEntries(
      Object.entries(SEASONS).map(([season, points]) => [`faction_${season}`, guildBoard(world, player, points)]),
    ),
    memorial_all: byIndex(MEMORIAL),
    memorial_img: `${PICTURES}places/viking_church.png`,
  }),
  'get_filter_leaderboard/:board/:sort': ({ world, player }, board, sort) => pageOf(world, player, board, sort),
  'get_filter_leaderboard/:board/:sort/:page': ({ world, player }, board, sort, page) =>
    pageOf(world, player, board, sort, Number(page)),
});

function pageOf(world: World, player: Player, board: string, sort: string, page = 1): Board {
  const answer = boardOf(world, player, board, sort, page);
  const count = Object.keys(answer).filter((key) => Number(key) >= 0).length;
  return { ...answer, count, page, board };
}

function boardOf(world: World, player: Player, board: string, sort: string, page = 1): Board {
  const rows = rankedBy(COLUMNS.get(sort), rowsOf(world, player, board));
  const own = rows.find(({ self }) => self);
  const shown = page > 0 ? rows.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE) : [];
  return { ...byIndex(shown), sort, ...(own && { self_rank: { data: own } }) };
}

/** Returns the rows of a board. Friends are the player's allies; the world has everybody. */
function rowsOf(world: World, player: Player, board: string): BoardRow[] {
  const row = (shown: Player) => rowOf(world, shown, shown === player);
  if (board === 'friends') return [player, ...player.allies].map(row);
  return board === 'world' ? [...[...world.players.values()].map(row), ...EXTRA_PLAYERS] : [];
}

const rankedBy = (column: string | undefined, rows: BoardRow[]): BoardRow[] =>
  column ? rows.sort((one, other) => Number(other[column] ?? 0) - Number(one[column] ?? 0)) : [];

function rowOf(world: World, player: Player, self: boolean): BoardRow {
  const { id: uid, name, level, bank } = player;
  const { adventures, help, bosses } = lifetimeStatsOf(player);
  const { kills, wins, slap, hunts, hunted, earned, offered } = fightStatsOf(player);
  return {
    uid,
    name,
    ...(self && { self }),
    lvl: level,
    g_pts: pointsOf(world, player).allTime,
    a_qty: countEarned(player),
    cash: bank,
    b_kills: kills,
    b_wins: wins,
    p_max_dmg: slap,
    hl_kills: hunted,
    hl_wins: hunts,
    hl_max: earned,
    hl_max_placed: offered,
    q_qty: adventures,
    bs_kills: bosses,
    bs_help: help,
  };
}

function guildBoard(world: World, player: Player, points: keyof PointTotals): Board {
  const rows = [...world.guilds.values()].map(
    (guild): BoardRow => ({
      uid: guild.id,
      name: guild.name,
      ...(guild === player.guild && { self: true }),
      div: divisionOf(guild),
      pts: pointsOfGuild(world, guild)[points],
    }),
  );
  return byIndex(rankedBy('pts', rows));
}
