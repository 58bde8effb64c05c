import { answers } from '../answers';
import { answerCall, callAllies, callsOf, hasCalled } from '../world/calls';
import { failedResponse, otherPlayerWith, UNKNOWN_PLAYER } from './opponents';
import { onFight } from './rules';

/** If an ally has called for help against an opponent, a fight with that opponent answers the call. */
onFight((player, opponent) => {
  for (const ally of player.allies) {
    const isOpen = callsOf(ally).some(({ reason, id, helper }) => reason === 'battle' && id === opponent.id && !helper);
    if (isOpen) answerCall(player, ally, 'battle', opponent.id);
  }
});

export const help = answers({
  'do_ask_for_battle_help/': ({ world, player, text }) => {
    const target = otherPlayerWith(world, player, text('target_id'));
    if (!target) return failedResponse(UNKNOWN_PLAYER);
    if (hasCalled(player, 'battle', target.id)) return failedResponse("You've already called your allies.");
    callAllies(player, 'battle', target.id, target.name);
    const footer = 'Hold on, your allies are on their way!';
    return {
      response: { txn: true, msg: 'Your allies know that you need help against', target_name: target.name, footer },
    };
  },
});
