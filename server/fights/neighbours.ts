import type { OfflineSummary } from '../../src/game/cards/progress/answers';
import { adds } from '../answers';
import type { World } from '../world';
import { every, MINUTE, now } from '../world/clock';
import { announce } from '../world/notices';
import type { Player } from '../world/player';
import { springDefences } from './defences';
import { feudWith, remember } from './feuds';
import { opponentsOf } from './opponents';

const LOOT = 25;
const BLOW = 10;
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
  const attacks = Array.from({ length: Math.min(times, PATIENCE) }, () => fight(player, world));
  const fights = attacks.filter((one) => one !== undefined);
  if (!fights.length) return undefined;
  const wins = fights.filter(({ won }) => won).length;
  const earned = fights.reduce((sum, { won, loot }) => sum + (won ? loot : -loot), 0);
  return {
    offline_time: `${times * 5} minutes`,
    cash_earned: earned > 0 ? earned : undefined,
    offline_attacks: fights.length,
    offline_wins: wins,
    experience_earned: wins,
  };
}

function fight(player: Player, world: World) {
  const enemies = opponentsOf(world, player);
  const enemy = enemies[Math.floor(Math.random() * enemies.length)];
  if (!enemy) return undefined;
  const won = springDefences(player, enemy) || player.attack + player.defence >= enemy.level;
  remember(player, enemy, won);
  feudWith(player, enemy).came = now();
  const loot = Math.min(LOOT, player.cash);
  player.cash += won ? loot : -loot;
  if (won) player.gainExperience(1);
  return { enemy, won, loot };
}

function attackOn(player: Player, world: World): void {
  const attack = fight(player, world);
  if (!attack) return;
  const { enemy, won, loot } = attack;
  announce(player, {
    event_type_code: won ? '2' : '3',
    event_data_array: {
      '%opponent_alias%': enemy.name,
      '%opponent_user_id%': String(enemy.id),
      '%cash%': String(loot),
      '%experience%': `${won ? 1 : 0} XP`,
      '%dmg_dealt%': String(player.attack + BLOW),
      '%dmg_taken%': String(enemy.level + BLOW),
    },
  });
}
