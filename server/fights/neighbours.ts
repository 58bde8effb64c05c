import type { OfflineSummary } from '../../src/game/cards/progress/answers';
import { adds } from '../answers';
import type { World } from '../world';
import { every, MINUTE, now } from '../world/clock';
import { note } from '../world/history';
import { oneOf } from '../world/luck';
import { isDown } from '../world/medic';
import { announce } from '../world/notices';
import type { Player } from '../world/player';
import { springDefences } from './defences';
import { feudWith, remember } from './feuds';
import { isUndead, opponentsOf } from './opponents';

const LOOT = 25;
/** Health. What the player loses comes back until the next neighbour does. */
const WOUNDS = { winner: 2, loser: 5 };
/** After so many attacks they leave an absent player alone. */
const PATIENCE = 12;

const due = every(5 * MINUTE);

/** They leave newcomers in peace, who need their gold for the tutorial. */
function quarrels(player: Player): number {
  const times = due(player);
  return player.more.ftue_key ? 0 : times;
}

/** Now and then a neighbour tries their luck with the player. */
export const neighbours = adds({
  'get_polled_data/': ({ world, player }) => {
    if (quarrels(player)) attackOn(player, world);
    return {};
  },
});

/** What they did before the player came back, if there was time for more than one of them. */
export function whileAway(player: Player, world: World): OfflineSummary | undefined {
  const times = quarrels(player);
  if (times < 2) return undefined;
  const enemies = Array.from({ length: Math.min(times, PATIENCE) }, () => someEnemy(player, world));
  // The wounds have healed since.
  const fights = enemies.flatMap((enemy) => (enemy ? [fight(player, enemy)] : []));
  if (!fights.length) return undefined;
  const wins = fights.filter(({ won }) => won).length;
  const earned = fights.reduce((sum, { loot, bounty }) => sum + loot + bounty, 0);
  return {
    offline_time: `${times * 5} minutes`,
    cash_earned: earned > 0 ? earned : undefined,
    offline_attacks: fights.length,
    offline_wins: wins,
    experience_earned: wins,
  };
}

function someEnemy(player: Player, world: World): Player | undefined {
  const enemies = opponentsOf(world, player);
  return oneOf(enemies);
}

function fight(player: Player, enemy: Player) {
  const trap = springDefences(player, enemy);
  const won = Boolean(trap) || player.attack + player.defence >= enemy.level;
  remember(player, enemy, won);
  feudWith(player, enemy).came = now();
  const loot = Math.min(LOOT, player.cash);
  player.cash += won ? loot : -loot;
  if (won) player.gainExperience(1);
  const text = won
    ? `${enemy.name} came for your gold, and left ${loot} coins behind.`
    : `${enemy.name} has taken ${loot} coins.`;
  note(player, { type: 'raid', title: won ? 'Raid Beaten Off' : 'Raid', text, other: enemy });
  return { won, loot: won ? loot : -loot, bounty: trap?.coins ?? 0 };
}

function attackOn(player: Player, world: World): void {
  const enemy = someEnemy(player, world);
  if (!enemy || isDown(player)) return;
  const strength = enemy.health.value();
  const { won, loot, bounty } = fight(player, enemy);
  const taken = hurt(player, won ? WOUNDS.winner : WOUNDS.loser);
  if (!isUndead(enemy)) hurt(enemy, won ? WOUNDS.loser : WOUNDS.winner);
  announce(player, {
    event_type_code: won ? '2' : '3',
    event_data_array: {
      '%opponent_alias%': enemy.name,
      '%opponent_user_id%': String(enemy.id),
      '%cash%': Math.abs(loot + bounty).toLocaleString('en'),
      '%experience%': `${won ? 1 : 0} XP${bounty ? '. Your bounty trap has paid' : ''}`,
      '%dmg_dealt%': String(strength - enemy.health.value()),
      '%dmg_taken%': String(taken),
    },
  });
}

/** The health that it took. */
function hurt({ health }: Player, most: number): number {
  const points = Math.min(health.value(), most);
  health.spend(points);
  return points;
}
