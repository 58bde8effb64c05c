import { answers } from '../answers';
import { createStore, type World } from '../world';
import { clanSize } from '../world/allies';
import { armsOf, itemsIn } from '../world/arms';
import { isKnockedOut } from '../world/medic';
import type { Player } from '../world/player';
import { blacklist } from './blacklist';
import { bounties } from './bounties';
import { defences } from './defences';
import { dropCounts, drops } from './drops';
import { help } from './help';
import { fightsAtHome } from './home';
import { neighbours } from './neighbours';
import { byChance, isUndead, opponentsOf } from './opponents';
import { attack, opponentRecord } from './records';
import { rivals } from './rivals';
import { boostFor, canGive } from './rules';

/** The stamina that the player has chosen for attacks. */
const habit = createStore((_player: Player) => ({ stamina: 1 }));

const battles = answers({
  'load_battle_list/': ({ world, player, text }) => {
    if (text('stamina_boost')) choose(player, Number(text('stamina_boost')));
    return {
      battle: opponentsOf(world, player).map(opponentRecord),
      ...dropCounts(player),
      count: clanSize(player),
      stamina_boost: habit(player).stamina,
      armed_items: Object.fromEntries(itemsIn(armsOf(player)).map((item) => [item, 1])),
    };
  },
  'do_get_attk_boost/:boost': ({ player }, boost) => ({ total_boost: boostFor(choose(player, Number(boost) + 1)) }),

  'do_attack_target_new/:target': ({ world, player }, id) => attack(player, find(world, id)),
  'do_attack_target_new/:target/:boost': ({ world, player }, id, boost) => {
    // A rival is always attacked without, whatever was chosen for the others.
    if (boost !== '0') choose(player, Number(boost) + 1);
    return attack(player, find(world, id), boost);
  },
  'do_attack_target_dead/:target': ({ world, player }, id) => attack(player, find(world, id), '0', 'attack_dead'),
  'random_fight//:boost': ({ world, player }, boost) => {
    const left = opponentsOf(world, player).filter((opponent) => !isKnockedOut(opponent) && !isUndead(opponent));
    const target = byChance(player, left);
    return target ? attack(player, target, boost) : { error: 'empty' };
  },
});

export const fights = [battles, blacklist, bounties, defences, drops, fightsAtHome, help, neighbours, rivals].flat();

function choose(player: Player, stamina: number): number {
  habit(player).stamina = canGive(player, stamina) ? stamina : 1;
  return habit(player).stamina;
}

const find = (world: World, id: string) => world.players.get(Number(id));
