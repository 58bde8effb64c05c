import { answers } from '../answers';
import type { World } from '../world';
import { armsOf, itemsIn } from '../world/arms';
import { blacklist } from './blacklist';
import { bounties } from './bounties';
import { defences } from './defences';
import { dropCounts, drops } from './drops';
import { help } from './help';
import { fightsAtHome } from './home';
import { neighbours } from './neighbours';
import { isDown, isUndead, opponentsOf } from './opponents';
import { attack, opponentRecord } from './records';
import { rivals } from './rivals';
import { boostFor } from './rules';

const battles = answers({
  'load_battle_list/': ({ world, player, text }) => ({
    battle: opponentsOf(world, player).map(opponentRecord),
    ...dropCounts(player),
    count: player.allies.size,
    stamina_boost: Number(text('stamina_boost')) || 1,
    armed_items: Object.fromEntries(itemsIn(armsOf(player)).map((item) => [item, 1])),
  }),
  'do_get_attk_boost/:boost': (_, boost) => ({ total_boost: boostFor(Number(boost) + 1) }),

  'do_attack_target_new/:target': ({ world, player }, id) => attack(player, find(world, id)),
  'do_attack_target_new/:target/:boost': ({ world, player }, id, boost) => attack(player, find(world, id), boost),
  'do_attack_target_dead/:target': ({ world, player }, id) => attack(player, find(world, id), '0', 'attack_dead'),
  'random_fight//:boost': ({ world, player }, boost) => {
    const left = opponentsOf(world, player).filter((opponent) => !isDown(opponent) && !isUndead(opponent));
    const target = left[Math.floor(Math.random() * left.length)];
    return target ? attack(player, target, boost) : { error: 'empty' };
  },
});

export const fights = [battles, blacklist, bounties, defences, drops, fightsAtHome, help, neighbours, rivals].flat();

const find = (world: World, id: string) => world.players.get(Number(id));
