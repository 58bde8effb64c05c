import type { OfflineSummary } from '../../src/game/cards/progress/answers';
import { extendAnswers } from '../answers';
import type { World } from '../world';
import { MINUTE, periodCounter } from '../world/clock';
import { isKnockedOut } from '../world/medic';
import type { Player } from '../world/player';
import { springDefences } from './defences';
import { byChance, isUndead, opponentsOf } from './opponents';
import { announceRaid, recordRaid } from './raids';

const LOOT = 25;
/** Health. What the player loses comes back until the next neighbour does. */
const WOUNDS = { winner: 2, loser: 5 };
/** After so many attacks they leave an absent player alone. */
const PATIENCE = 12;

const due = periodCounter(5 * MINUTE);

/** They leave newcomers in peace, who need their gold for the tutorial. */
function quarrels(player: Player): number {
  const times = due(player);
  return player.extraFields.ftue_key ? 0 : times;
}

/** Now and then a neighbour tries their luck with the player. */
export const neighbours = extendAnswers({
  'get_polled_data/': ({ world, player }) => {
    if (quarrels(player)) attackOn(player, world);
    return {};
  },
});

/** What they did before the player came back, if there was time for more than one of them. */
export function offlineSummary(player: Player, world: World): OfflineSummary | undefined {
  const times = quarrels(player);
  if (times < 2) return undefined;
  const enemies = Array.from({ length: Math.min(times, PATIENCE) }, () => someEnemy(player, world));
  // The wounds have healed since.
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

function someEnemy(player: Player, world: World): Player | undefined {
  const enemies = opponentsOf(world, player).filter(({ isNeighbour }) => isNeighbour);
  return byChance(player, enemies);
}

function fight(player: Player, enemy: Player) {
  const trap = springDefences(player, enemy);
  const won = Boolean(trap) || player.attack + player.defence >= enemy.level;
  const coins = Math.min(LOOT, player.cash);
  player.cash += won ? coins : -coins;
  if (won) player.gainExperience(1);
  recordRaid(player, enemy, { won, coins });
  return { won, coins, bounty: trap?.coins ?? 0 };
}

function attackOn(player: Player, world: World): void {
  const enemy = someEnemy(player, world);
  if (!enemy || isKnockedOut(player)) return;
  const strength = enemy.health.value();
  const outcome = fight(player, enemy);
  const taken = hurt(player, outcome.won ? WOUNDS.winner : WOUNDS.loser);
  if (!isUndead(enemy)) hurt(enemy, outcome.won ? WOUNDS.loser : WOUNDS.winner);
  announceRaid(player, enemy, { ...outcome, dealt: strength - enemy.health.value(), taken });
}

/** The health that it took. */
function hurt({ health }: Player, most: number): number {
  const points = Math.min(health.value(), most);
  health.spend(points);
  return points;
}
