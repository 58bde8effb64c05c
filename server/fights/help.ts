import { answers } from '../answers';
import { keep } from '../world';
import type { Player } from '../world/player';
import { NOBODY, otherWith, refuse } from './opponents';

/** Against whom the player has called for help. */
const calls = keep((_player: Player) => new Set<Player>());

export const help = answers({
  'do_ask_for_battle_help/': ({ world, player, text }) => {
    const target = otherWith(world, player, text('target_id'));
    if (!target) return refuse(NOBODY);
    if (calls(player).has(target)) return refuse('They heard you the first time.');
    calls(player).add(target);
    const footer = 'Hold out. Allies walk.';
    return { response: { txn: true, msg: 'The horn has been blown against', target_name: target.name, footer } };
  },
});
