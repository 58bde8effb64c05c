// Actions of a player during the arena. A refused action costs nothing.
import type { ArenaFight } from '../../../src/game/event-battles/answers';
import type { World } from '../../world';
import { MINUTE, now } from '../../world/clock';
import { escapeHtml } from '../../world/escape-html';
import type { Player } from '../../world/player';
import { reward } from '../side';
import { arenas, type Fighter } from './arena';
import { headerOf, viewOf } from './records';

const MAX_STAMINA = 10;
const GUARD_SECONDS = 5 * MINUTE;

export const NOT_IN_ARENA = "You're not in this arena.";

/** Returns the player's fighter while the arena is running. */
export function fighterIn(world: World, player: Player): Fighter | undefined {
  const { current } = arenas(world);
  return current.isRunning ? current.fighterOf(player) : undefined;
}

export function attack(world: World, player: Player, id: string, spend: string): ArenaFight {
  const { current } = arenas(world);
  const [fighter, other, stamina] = [current.fighterOf(player), current.fighterWithId(id), Number(spend)];
  const refuse = (er_code: number, msg: string, more?: Partial<ArenaFight>): ArenaFight => ({
    txn: false,
    er_code,
    msg,
    header: headerOf(current, player),
    ...(fighter && other && { view: viewOf(fighter, other) }),
    ...more,
  });
  if (!current.isRunning) return refuse(2, 'This arena is over.');
  if (!fighter) return refuse(6, NOT_IN_ARENA);
  if (fighter.isEliminated) return refuse(4, "You've been knocked out for good.", { killed: true });
  if (!other || other === fighter) return refuse(5, "We couldn't find this player.");
  if (!Number.isInteger(stamina) || stamina < 1 || stamina > MAX_STAMINA) {
    return refuse(6, `Choose between 1 and ${MAX_STAMINA} Stamina.`);
  }
  if (fighter.isDown) return refuse(15, "You've been knocked out. Revive first.", { r_ts: fighter.backAt });
  if (fighter.guardedUntil > now()) return refuse(9, "You can't attack from a defensive stance.");
  if (other.isDown) return refuse(10, `${escapeHtml(other.alias)} is already knocked out. Try someone else.`);
  if (!player.stamina.spend(stamina)) {
    return refuse(14, "You don't have enough Stamina.");
  }

  const { won, killed, taken, points } = current.fight(fighter, other, stamina, now());
  const xp = reward(player, stamina, won);
  return {
    txn: true,
    msg: messageFor(other, won, killed),
    header: headerOf(current, player),
    view: viewOf(fighter, other),
    data: { winner: won, kill_opp: killed, xp, stamina, score: points, health_lost: taken },
    killed: fighter.isEliminated,
  };
}

function messageFor(other: Fighter, won: boolean, killed: boolean): string {
  const alias = escapeHtml(other.alias);
  if (killed) return `You knocked out ${alias}!`;
  return won ? `You beat ${alias}!` : `${alias} was stronger this time.`;
}

/** Revives the player. Returns the reason if that isn't possible. */
export function revive(world: World, player: Player): string | undefined {
  const fighter = fighterIn(world, player);
  if (!fighter) return NOT_IN_ARENA;
  if (!fighter.isDown) return "You haven't been knocked out.";
  if (fighter.backAt > now())
    return fighter.isEliminated ? "You've been knocked out for good." : "You can't revive yet. Wait a little longer.";
  fighter.revive();
  // A knockout ends the defensive stance.
  fighter.guardedUntil = 0;
  return undefined;
}

/** Puts the player into a defensive stance. Returns the reason if that isn't possible. */
export function guard(world: World, player: Player): string | undefined {
  const fighter = fighterIn(world, player);
  if (!fighter) return NOT_IN_ARENA;
  if (fighter.isDown) return "You've been knocked out. Revive first.";
  if (fighter.guardedUntil > now()) return "You're already in a defensive stance.";
  if (fighter.nextGuardAt > now()) return 'You need a break before your next defensive stance.';
  fighter.guardedUntil = now() + GUARD_SECONDS;
  return undefined;
}

export function lowerGuard(world: World, player: Player): string | undefined {
  const fighter = fighterIn(world, player);
  if (!fighter) return NOT_IN_ARENA;
  if (fighter.guardedUntil <= now()) return "You're not in a defensive stance.";
  fighter.guardedUntil = 0;
  fighter.nextGuardAt = now() + GUARD_SECONDS;
  return undefined;
}
