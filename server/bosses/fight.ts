import { answers } from '../answers';
import { PLACES } from '../quests/places';
import type { World } from '../world';
import type { Player } from '../world/player';
import { awaitsReward, isOpen } from './battles';
import { LOCAL } from './bosses';
import { battlesOf, battleWith, begin, ownBattle } from './field';
import { startRaid } from './raids/start';
import { attack } from './rules';
import { acted, closed, opened, rewarded } from './told';

/** From the beginning of a battle to its reward. The boss stands first in the paths, then its owner. */
export const fight = answers({
  'do_start_boss_new/:boss/:owner': ({ world, player }, boss) =>
    startRaid(world, player, boss, 'keys') ?? start(world, player, boss),
  'do_load_boss_new/:boss/:owner/:start': ({ world, player, text }, boss, owner, start) =>
    opened(player, battleWith(world, boss, owner, start), text('invite') || undefined),

  'do_attack_boss_new/:boss/:owner/:start/:stamina': acted(attack('normal')),
  'do_power_attack_boss_new/:boss/:owner/:start/:stamina': acted(attack('power')),

  'do_collect_boss_new/:boss/:owner': ({ world, player }, boss, owner) => {
    const battles = battlesOf(world, boss, owner);
    return rewarded(player, battles.find((battle) => awaitsReward(battle, player)) ?? battles.at(-1));
  },
});

function start(world: World, player: Player, id: string) {
  const index = LOCAL.findIndex((boss) => boss.id === Number(id));
  const [boss, place] = [LOCAL[index], PLACES[index]];
  if (!boss || !place) return closed();
  if (player.level < place.level) return closed(`${place.name} is closed to you, and so is what lives there.`);
  const running = ownBattle(player, boss);
  // Who has tapped twice is in it already.
  if (running && !isOpen(running)) return closed(`${boss.name} has not come back yet.`);
  return opened(player, running ?? begin(world, boss, player));
}
