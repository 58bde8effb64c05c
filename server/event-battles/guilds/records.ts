// The state of guild wars in the form in which the client reads it.
import type {
  GuildFight,
  GuildList,
  GuildMate,
  GuildWarHeader,
  GuildWarProfile,
  HealAnswer,
  WarFeed,
  WarLobby,
} from '../../../src/game/event-battles/answers';
import type { World } from '../../world';
import { now } from '../../world/clock';
import type { Player } from '../../world/player';
import { fightRecord, messageOf, rankingRows } from '../records';
import { attackOf, defenceOf, opponentsOf, pageOf, ranked } from '../side';
import { type Band, type GuildWar, guildWars, HEALS, MIN_ACTIONS, payOf, tokensOf } from './war';

const healthIn = ({ health, maxHealth }: Band): string =>
  [health, maxHealth].map((points) => points.toLocaleString('en')).join(' / ');

/**
 * Returns the values that change during a war. A health of false tells the client that the war is over for the player.
 */
export function headerOf(war: GuildWar, player: Player): GuildWarHeader {
  const band = war.bandOf(player);
  const tokens = tokensOf(player);
  return {
    health: band && war.isRunning ? band.health : false,
    hp_string: band ? healthIn(band) : false,
    r_ts: band?.isDown ? band.backAt : 0,
    offer_points: player.favorPoints,
    stamina: player.stamina.value(),
    st_curr: player.stamina.secondsToNext(),
    tokens: tokens.value(),
    tokens_max: tokens.max,
    token_ts: tokens.secondsToNext(),
    war_points: (band?.points ?? 0).toLocaleString('en'),
    lvl: player.level,
    lvl_xp: player.experience,
    lvl_max: player.experienceNeeded,
    lvl_prog: Math.floor((100 * player.experience) / player.experienceNeeded),
  };
}

export function wholeHeaderOf(world: World, player: Player): GuildWarHeader {
  const { current, last } = guildWars(world);
  const band = current.bandOf(player);
  return {
    ...headerOf(current, player),
    health: band?.health ?? 0,
    max_health: band?.maxHealth ?? 0,
    is_active: current.isRunning,
    is_in: band !== undefined,
    time: (current.isRunning ? current.ends : current.starts) - now(),
    w_ts: current.starts,
    current_ts: current.starts,
    last_war_ts: last.starts,
    curr_encd_id: band?.id ?? false,
    last_encd_id: last.bandOf(player)?.id ?? false,
  };
}

export const canJoin = (war: GuildWar, player: Player): boolean =>
  player.guild !== undefined && !war.isRunning && !war.bandOf(player);

export function lobbyOf(world: World, player: Player): WarLobby {
  const { current, last } = guildWars(world);
  const before = last.bandOf(player);
  const stats = before?.statsOf(player);
  const pay = before && payOf(last, before, player);
  const isWaiting = before !== undefined && pay !== undefined && !stats?.isPaid && last.secondsToCollect > 0;
  return {
    current_data: {
      start_ts: current.starts,
      end_ts: current.ends,
      is_active: current.isRunning,
      is_enrolled: current.bandOf(player) !== undefined,
      is_faction_enrolled: current.bands.some(({ guild }) => guild === player.guild),
      count: current.bands.reduce((sum, { members }) => sum + members.length, 0),
    },
    can_join: canJoin(current, player),
    flags: { collect_pending: isWaiting, has_last_war: before !== undefined },
    ...(isWaiting && {
      collect_data: {
        ...pay.overall,
        division: { ...pay.division, name: before.letter },
        eligible: (stats?.actions ?? 0) >= MIN_ACTIONS,
        war_ts: last.starts,
        expires_in: last.secondsToCollect,
      },
    }),
    ...(pay && { last_war_data: { rank: pay.overall.rank, xp: pay.overall.xp, w_ts: last.starts } }),
  };
}

const asList = (bands: Band[]): GuildList => ({
  is_empty: !bands.length,
  targets: bands.map(({ id, alias, picture, letter }) => ({ eu_id: id, alias, img: picture, div: letter })),
});

export function opponentsFor(war: GuildWar, band: Band | undefined, player: Player): GuildList {
  if (!band) return asList([]);
  return {
    ...asList(pageOf(opponentsOf(band, war.bands), band.statsOf(player).refreshes)),
    rank_available: true,
    rank: war.rankOf(band),
    division_rank: war.rankOf(band, war.inDivision(band.division)),
  };
}

export const savedBy = (band: Band | undefined, player: Player): GuildList =>
  asList(band ? [...band.statsOf(player).saved] : []);

export const viewOf = (band: Band, player: Player, other: Band): NonNullable<GuildFight['view']> => ({
  ...fightRecord(band, other),
  our_div: band.letter,
  their_div: other.letter,
  their_kill_reward: other.knockoutPoints,
  is_saved: band.statsOf(player).saved.has(other),
});

export function healsOf(band: Band): HealAnswer {
  const { left, seconds } = band.healsAt(now());
  return {
    health: band.health,
    max_health: band.maxHealth,
    heals: left,
    max_heals: HEALS.most,
    ...(seconds && { seconds_left: seconds }),
  };
}

export function feedOf(band: Band | undefined, player: Player, active: boolean): WarFeed {
  const messages = band?.feed ?? [];
  const saved = band?.statsOf(player).saved;
  return {
    is_empty: !messages.length,
    active,
    messages: messages.map((message) => messageOf(message, saved)),
  };
}

/** Returns the ranking of all guilds, or of one division. */
export function leaderboardOf(war: GuildWar, player: Player, division?: number) {
  const bands = ranked(division === undefined ? war.bands : war.inDivision(division));
  const groups = rankingRows(bands);
  const own = groups.find(({ eu_id }) => eu_id === war.bandOf(player)?.id);
  return { ...(own && { logged_in_group: own }), groups };
}

export function profileOf(war: GuildWar, player: Player, band: Band): GuildWarProfile {
  const own = war.bandOf(player);
  const actions = own?.statsOf(player).actions ?? 0;
  return {
    img: band.picture,
    alias: band.alias,
    is_dead: band.isDown,
    division: band.letter,
    hp_string: healthIn(band),
    war_points: band.points,
    attacks: band.attacks,
    wins: band.total('wins'),
    losses: band.total('losses'),
    kills: band.total('kills'),
    deaths: band.total('deaths'),
    division_rank: war.rankOf(band, war.inDivision(band.division)),
    rank: war.rankOf(band),
    g_id: band.guild.id,
    // A guild without members has no page to open.
    hidden: !band.guild.members.size,
    ...(own === band
      ? {
          self: {
            atk_str: attackOf(player),
            def_str: defenceOf(player),
            dmg_perk: attackOf(player),
            heal_perk: Math.ceil(band.maxHealth / HEALS.share),
          },
          total_actions: actions,
          min_actions: MIN_ACTIONS,
          actions_comp: actions >= MIN_ACTIONS,
          actions_perc: Math.min(100, Math.floor((100 * actions) / MIN_ACTIONS)),
        }
      : own && { vs: own.against(band), is_saved: own.statsOf(player).saved.has(band) }),
  };
}

export const matesIn = (band: Band): GuildMate[] =>
  [...band.memberStats].map(([member, stats], index) => ({
    num: index + 1,
    u_id: member.id,
    alias: member.name,
    tokens: tokensOf(member).value(),
    skills: member.attack + member.defence,
    points: stats.points,
    attacks: stats.attacks,
    wins: stats.wins,
    losses: stats.losses,
    kills: stats.kills,
    deaths: stats.deaths,
    heals: stats.heals,
    refills: stats.refills,
  }));
