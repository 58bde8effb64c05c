// What a player does in the battle. What is refused costs nothing.
import type { ArenaFight } from '../../../src/game/event-battles/answers';
import type { World } from '../../world';
import { MINUTE, now } from '../../world/clock';
import type { Player } from '../../world/player';
import { reward } from '../side';
import { arenas, type Fighter } from './arena';
import { headerOf, viewOf } from './records';

const MOST_STAMINA = 10;
const GUARD = 5 * MINUTE;

export const OUTSIDE = 'You are not in this arena.';

/** The player in the battle that runs. */
export function fighterIn(world: World, player: Player): Fighter | undefined {
  const { current } = arenas(world);
  return current.isRunning ? current.of(player) : undefined;
}

export function attack(world: World, player: Player, id: string, spend: string): ArenaFight {
  const { current } = arenas(world);
  const [fighter, other, stamina] = [current.of(player), current.with(id), Number(spend)];
  const refuse = (er_code: number, msg: string, more?: Partial<ArenaFight>): ArenaFight => ({
    txn: false,
    er_code,
    msg,
    header: headerOf(current, player),
    ...(fighter && other && { view: viewOf(fighter, other) }),
    ...more,
  });
  if (!current.isRunning) return refuse(2, 'The arena is over.');
  if (!fighter) return refuse(6, OUTSIDE);
  if (fighter.isOut) return refuse(4, 'You are out of it.', { killed: true });
  if (!other || other === fighter) return refuse(5, 'Nobody here answers to that name.');
  if (!Number.isInteger(stamina) || stamina < 1 || stamina > MOST_STAMINA) {
    return refuse(6, `An attack takes 1 to ${MOST_STAMINA} stamina.`);
  }
  if (fighter.isDown) return refuse(15, 'You lie in the sand. Get up first.', { r_ts: fighter.back });
  if (fighter.guards > now()) return refuse(9, 'You stand guard.');
  if (other.isDown) return refuse(10, `${other.alias} lies there already.`);
  if (!player.stamina.spend(stamina)) {
    return refuse(14, `That takes ${stamina} stamina, and you have ${player.stamina.value()}.`);
  }

  const { won, killed, taken, points } = current.fight(fighter, other, stamina, now());
  const xp = reward(player, stamina, won);
  return {
    txn: true,
    msg: wordsFor(other, won, killed),
    header: headerOf(current, player),
    view: viewOf(fighter, other),
    data: { winner: won, kill_opp: killed, xp, stamina, score: points, health_lost: taken },
    killed: fighter.isOut,
  };
}

function wordsFor({ alias }: Fighter, won: boolean, killed: boolean): string {
  if (killed) return `${alias} goes down!`;
  return won ? `${alias} felt that.` : `${alias} was waiting for you.`;
}

/** Says why the player stays where they are, if they do. */
export function revive(world: World, player: Player): string | undefined {
  const fighter = fighterIn(world, player);
  if (!fighter) return OUTSIDE;
  if (!fighter.isDown) return 'You are on your feet.';
  if (fighter.back > now()) return fighter.isOut ? 'You are out of it.' : 'Not yet. The sky still turns.';
  fighter.rise();
  // Whoever was struck down has lost their shield.
  fighter.guards = 0;
  return undefined;
}

/** The same about standing guard. */
export function guard(world: World, player: Player): string | undefined {
  const fighter = fighterIn(world, player);
  if (!fighter) return OUTSIDE;
  if (fighter.isDown) return 'You lie in the sand. That has to do.';
  if (fighter.guards > now()) return 'You stand guard already.';
  if (fighter.rests > now()) return 'Your arms are still tired.';
  fighter.guards = now() + GUARD;
  return undefined;
}

export function lowerGuard(world: World, player: Player): string | undefined {
  const fighter = fighterIn(world, player);
  if (!fighter) return OUTSIDE;
  if (fighter.guards <= now()) return 'You stand no guard.';
  fighter.guards = 0;
  fighter.rests = now() + GUARD;
  return undefined;
}
