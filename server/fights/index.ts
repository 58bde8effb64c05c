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
import { isUndead, opponentsOf, pickOpponent } from './opponents';
import { attack, opponentRecord } from './records';
import { rivals } from './rivals';
import { boostFor, canUseStamina } from './rules';

/** Stamina that the player chose last for attacks. */
const lastChoice = createStore((_player: Player) => ({ stamina: 1 }));

const battles = answers({
  'load_battle_list/': ({ world, player, text }) => {
    if (text('stamina_boost')) chooseStamina(player, Number(text('stamina_boost')));
    // Beginners can only tap the first opponent, who must be able to fight.
    const isListed = (opponent: Player) => !player.extraFields.ftue_key || !isKnockedOut(opponent);
    return {
      battle: opponentsOf(world, player).filter(isListed).map(opponentRecord),
      ...dropCounts(player),
      count: clanSize(player),
      stamina_boost: lastChoice(player).stamina,
      armed_items: Object.fromEntries(itemsIn(armsOf(player)).map((item) => [item, 1])),
    };
  },
  'do_get_attk_boost/:boost': ({ player }, boost) => ({
    total_boost: boostFor(chooseStamina(player, Number(boost) + 1)),
  }),

  'do_attack_target_new/:target': ({ world, player }, id) => attack(player, playerWith(world, id)),
  'do_attack_target_new/:target/:boost': ({ world, player }, id, boost) => {
    // Attacks on rivals never use extra stamina. Keep the player's choice for other opponents.
    if (boost !== '0') chooseStamina(player, Number(boost) + 1);
    return attack(player, playerWith(world, id), boost);
  },
  'do_attack_target_dead/:target': ({ world, player }, id) => attack(player, playerWith(world, id), '0', 'attack_dead'),
  'random_fight//:boost': ({ world, player }, boost) => {
    const left = opponentsOf(world, player).filter((opponent) => !isKnockedOut(opponent) && !isUndead(opponent));
    const target = pickOpponent(player, left);
    return target ? attack(player, target, boost) : { error: 'empty' };
  },
});

export const fights = [battles, blacklist, bounties, defences, drops, fightsAtHome, help, neighbours, rivals].flat();

function chooseStamina(player: Player, stamina: number): number {
  lastChoice(player).stamina = canUseStamina(player, stamina) ? stamina : 1;
  return lastChoice(player).stamina;
}

const playerWith = (world: World, id: string) => world.players.get(Number(id));
