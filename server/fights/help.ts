import { answers } from '../answers';
import { answerCall, callAllies, callsOf, hasCalled } from '../world/calls';
import { NOBODY, otherWith, refuse } from './opponents';
import { whenFought } from './rules';

/** Whoever fights an enemy of their allies has come to their help. */
whenFought((player, opponent) => {
  for (const ally of player.allies) {
    const isOpen = callsOf(ally).some(({ reason, id, helper }) => reason === 'battle' && id === opponent.id && !helper);
    if (isOpen) answerCall(player, ally, 'battle', opponent.id);
  }
});

export const help = answers({
  'do_ask_for_battle_help/': ({ world, player, text }) => {
    const target = otherWith(world, player, text('target_id'));
    if (!target) return refuse(NOBODY);
    if (hasCalled(player, 'battle', target.id)) return refuse('They heard you the first time.');
    callAllies(player, 'battle', target.id, target.name);
    const footer = 'Hold out. Allies walk.';
    return { response: { txn: true, msg: 'The horn has been blown against', target_name: target.name, footer } };
  },
});
