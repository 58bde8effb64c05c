import { answers } from '../answers';
import { keep } from '../world';
import type { Player } from '../world/player';

/** Against whom the player has called for help. */
const calls = keep((_player: Player) => new Set<Player>());

export const help = answers({
  'do_ask_for_battle_help/': ({ world, player, text }) => {
    const target = world.players.get(Number(text('target_id')));
    if (!target || target === player) return { response: { txn: false, msg: 'Nobody here answers to that name.' } };
    if (calls(player).has(target)) return { response: { txn: false, msg: 'They heard you the first time.' } };
    calls(player).add(target);
    const footer = 'Hold out. Allies walk.';
    return { response: { txn: true, msg: 'The horn has been blown against', target_name: target.name, footer } };
  },
});
