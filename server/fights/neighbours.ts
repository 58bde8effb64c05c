import type { OfflineSummary } from '../../src/game/cards/progress/answers';
import { extendAnswers } from '../answers';
import type { World } from '../world';
import { MINUTE, periodCounter } from '../world/clock';
import { isKnockedOut } from '../world/medic';
import type { Player } from '../world/player';
import { triggerDefences } from './defences';
import { isUndead, opponentsOf, pickOpponent } from './opponents';
import { announceAttack, recordAttack } from './raids';

const MAX_LOOT = 25;
/** Health that both sides lose. The player recovers it before the next neighbour attacks. */
const DAMAGE = { winner: 2, loser: 5 };
const MAX_OFFLINE_ATTACKS = 12;

const attacksDue = periodCounter(5 * MINUTE);

/** Returns how many attacks by neighbours are due. Beginners get none: they need their gold for the tutorial. */
function attacksOn(player: Player): number {
  const times = attacksDue(player);
  return player.extraFields.ftue_key ? 0 : times;
}

/** Every few minutes a neighbour attacks a player who is online. */
export const neighbours = extendAnswers({
  'get_polled_data/': ({ world, player }) => {
    if (attacksOn(player)) attackPlayer(player, world);
    return {};
  },
});

/** Carries out the attacks that the player has missed while away, and sums them up. A single one is left out. */
export function offlineSummary(player: Player, world: World): OfflineSummary | undefined {
  const times = attacksOn(player);
  if (times < 2) return undefined;
  const enemies = Array.from({ length: Math.min(times, MAX_OFFLINE_ATTACKS) }, () => pickEnemy(player, world));
  // These attacks take no health: it would have recovered by now.
  const fights = enemies.flatMap((enemy) => (enemy ? [fight(player, enemy)] : []));
  if (!fights.length) return undefined;
  const wins = fights.filter(({ won }) => won).length;
  const earned = fights.reduce((sum, { won, coins, bounty }) => sum + (won ? coins : -coins) + bounty, 0);
  return {
    offline_time: `${times * 5} minutes`,
    cash_earned: earned > 0 ? earned : undefined,
    offline_attacks: fights.length,
    offline_wins: wins,
    experience_earned: wins,
  };
}

function pickEnemy(player: Player, world: World): Player | undefined {
  const enemies = opponentsOf(world, player).filter(({ isNeighbour }) => isNeighbour);
  return pickOpponent(player, enemies);
}

function fight(player: Player, enemy: Player) {
  const trap = triggerDefences(player, enemy);
  const won = Boolean(trap) || player.attack + player.defence >= enemy.level;
  const coins = Math.min(MAX_LOOT, player.cash);
  player.cash += won ? coins : -coins;
  if (won) player.gainExperience(1);
  recordAttack(player, enemy, { won, coins });
  return { won, coins, bounty: trap?.coins ?? 0 };
}

function attackPlayer(player: Player, world: World): void {
  const enemy = pickEnemy(player, world);
  if (!enemy || isKnockedOut(player)) return;
  const strength = enemy.health.value();
  const outcome = fight(player, enemy);
  const taken = takeHealth(player, outcome.won ? DAMAGE.winner : DAMAGE.loser);
  if (!isUndead(enemy)) takeHealth(enemy, outcome.won ? DAMAGE.loser : DAMAGE.winner);
  announceAttack(player, enemy, { ...outcome, dealt: strength - enemy.health.value(), taken });
}

/** Takes up to `most` points of health. Returns the actual loss. */
function takeHealth({ health }: Player, most: number): number {
  const points = Math.min(health.value(), most);
  health.spend(points);
  return points;
}
