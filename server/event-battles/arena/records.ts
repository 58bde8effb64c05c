// The arena's state in the form in which the client reads it.
import type {
  ArenaFight,
  ArenaHeader,
  ArenaList,
  ArenaProfile,
  Ranked,
  WarFeed,
  WarLobby,
  WarTarget,
} from '../../../src/game/event-battles/answers';
import type { World } from '../../world';
import { armedStrength } from '../../world/arms';
import { now } from '../../world/clock';
import type { Player } from '../../world/player';
import { fightRecord, messageOf, rankingRows } from '../records';
import { attackOf, defenceOf, opponentsOf, pageOf, ranked } from '../side';
import { type Arena, arenas, Fighter, identity } from './arena';

/**
 * Returns the values that change during the arena. The client keeps all values that an answer leaves out, even those of
 * an earlier arena.
 */
export function headerOf(arena: Arena, player: Player): ArenaHeader {
  const fighter = arena.fighterOf(player);
  const { health, maxHealth, points, isDown, isEliminated, backAt } = fighter ?? new Fighter(player, '');
  return {
    sudden_death: arena.isSuddenDeath,
    offer_points: player.favorPoints,
    stamina: player.stamina.value(),
    st_curr: player.stamina.secondsToNext(),
    health,
    hp_string: `${health} / ${maxHealth}`,
    killed: isEliminated,
    r_ts: isDown && !isEliminated ? backAt : 0,
    score: points,
    kills: fighter?.total('kills') ?? 0,
  };
}

export function wholeHeaderOf(world: World, player: Player): ArenaHeader {
  const { current, last } = arenas(world);
  const fighter = current.fighterOf(player);
  const { maxHealth, isDown, isEliminated } = fighter ?? new Fighter(player, '');
  return {
    ...headerOf(current, player),
    is_active: current.isRunning,
    is_in: fighter !== undefined,
    time: current.phaseEndFor(fighter) - now(),
    max_health: maxHealth,
    dead: isDown && !isEliminated,
    b_ts: current.starts,
    current_ts: current.starts,
    last_war_ts: last.starts,
    curr_encd_id: fighter?.id ?? false,
    last_encd_id: last.fighterOf(player)?.id ?? false,
  };
}

export function lobbyOf(world: World, player: Player): WarLobby {
  const { current, last } = arenas(world);
  const fighter = current.fighterOf(player);
  const before = last.fighterOf(player);
  const pay = before?.payFor(last.rankOf(before));
  const isWaiting = before !== undefined && !before.isPaid && last.secondsToCollect > 0;
  return {
    current_data: {
      start_ts: current.starts,
      end_ts: current.ends,
      is_active: current.isRunning,
      is_enrolled: fighter !== undefined,
      count: current.fighters.length,
    },
    can_join: !current.isRunning && !fighter,
    flags: { collect_pending: isWaiting, has_last_war: before !== undefined },
    ...(isWaiting && { collect_data: { ...pay, war_ts: last.starts, expires_in: last.secondsToCollect } }),
    ...(pay && { last_war_data: { rank: pay.rank, xp: pay.xp, w_ts: last.starts } }),
    killed: fighter?.isEliminated,
  };
}

const targetOf = ({ id, alias, picture }: Fighter): WarTarget => ({ eu_id: id, alias, img: picture });

const listAnswer = (fighter: Fighter | undefined, targets: Fighter[]): ArenaList => ({
  is_empty: !targets.length,
  targets: targets.map(targetOf),
  dead: fighter?.isDown,
  respawn: fighter?.isDown && fighter.backAt <= now(),
});

export function opponentsFor({ fighters }: Arena, fighter: Fighter | undefined): ArenaList {
  const canFight = fighter && !fighter.isDown;
  return listAnswer(fighter, canFight ? pageOf(opponentsOf(fighter, fighters), fighter.refreshes) : []);
}

export const savedTargetsOf = (fighter: Fighter | undefined): ArenaList =>
  listAnswer(fighter, fighter ? [...fighter.saved].filter(({ isEliminated }) => !isEliminated) : []);

export const viewOf = (fighter: Fighter, other: Fighter): ArenaFight['view'] => ({
  ...fightRecord(fighter, other),
  is_saved: fighter.saved.has(other),
});

/** Returns the feed, which lists only the attacks on the player. */
export function feedOf(fighter: Fighter | undefined, active: boolean): WarFeed {
  const messages = (fighter?.feed ?? []).filter(({ isOwn }) => !isOwn);
  return {
    is_empty: !messages.length,
    active,
    messages: messages.map((message) => ({
      ...messageOf(message, fighter?.saved),
      defender_alias: fighter?.alias,
      win: message.won,
      lose: !message.won,
      count: fighter?.against(message.other)[message.won ? 'wins' : 'losses'],
    })),
  };
}

export const leaderboardOf = ({ fighters }: Arena): Ranked[] => rankingRows(ranked(fighters));

/** Returns a fighter's profile. Health and damage are shown only to the fighter's own player. */
export function profileOf(arena: Arena, player: Player, fighter: Fighter): ArenaProfile {
  const { id, player: owner, alias, picture, health, maxHealth, isDown, isEliminated, attacks, biggest } = fighter;
  const own = owner === player;
  const { isShown } = identity(owner);
  const arms = armedStrength(owner);
  return {
    own,
    src: picture,
    alias: isShown && !own ? `${alias} (${owner.name})` : alias,
    user: {
      status: isEliminated ? 'Out' : isDown ? 'Unconscious' : 'Alive',
      dead: isDown,
      ...(own && {
        health: `${health} / ${maxHealth}`,
        health_perk: 'None',
        min_dmg: attackOf(owner),
        def_mode_ts: '5 minutes',
        def_rchg_ts: '5 minutes',
        def_dmg_per: '50%',
      }),
      strength: {
        personal: { atk: owner.attack, def: owner.defence },
        armed: { atk: arms.attack, def: arms.defence },
        total: { atk: attackOf(owner), def: defenceOf(owner) },
      },
    },
    stats: {
      attacks,
      kills: fighter.total('kills'),
      wins: fighter.total('wins'),
      loses: fighter.total('losses'),
      biggest,
    },
    ...(own ? { hidden: isShown } : { eu_id: id, saved: arena.fighterOf(player)?.saved.has(fighter) }),
  };
}
