import { answers } from '../answers';
import { PLACES } from '../quests/places';
import type { World } from '../world';
import type { Player } from '../world/player';
import { actionHandler, battleOpened, battleUnavailable, rewardCollected } from './battle-answers';
import { battlesOf, battleWith, ownBattle, startBattle } from './battle-store';
import { canCollect, isOpen } from './battles';
import { LOCATION_BOSSES } from './bosses';
import { startRaid } from './raids/start';
import { attack } from './rules';

/** Requests of a fight, from its start to the reward. Their paths name the boss before its owner. */
export const fight = answers({
  'do_start_boss_new/:boss/:owner': ({ world, player }, boss) =>
    startRaid(world, player, boss, 'keys') ?? start(world, player, boss),
  'do_load_boss_new/:boss/:owner/:start': ({ world, player, text }, boss, owner, start) =>
    battleOpened(player, battleWith(world, boss, owner, start), text('invite') || undefined),

  'do_attack_boss_new/:boss/:owner/:start/:stamina': actionHandler(attack('normal')),
  'do_power_attack_boss_new/:boss/:owner/:start/:stamina': actionHandler(attack('power')),

  'do_collect_boss_new/:boss/:owner': ({ world, player }, boss, owner) => {
    const battles = battlesOf(world, boss, owner);
    return rewardCollected(player, battles.find((battle) => canCollect(battle, player)) ?? battles.at(-1));
  },
});

function start(world: World, player: Player, id: string) {
  const index = LOCATION_BOSSES.findIndex((boss) => boss.id === Number(id));
  const [boss, place] = [LOCATION_BOSSES[index], PLACES[index]];
  if (!boss || !place) return battleUnavailable();
  if (player.level < place.level) return battleUnavailable(`${place.name} is still locked for you.`);
  const running = ownBattle(player, boss);
  // After a double tap the battle is running already, and opens.
  if (running && !isOpen(running)) return battleUnavailable(`${boss.name} hasn't come back yet.`);
  return battleOpened(player, running ?? startBattle(world, boss, player));
}
