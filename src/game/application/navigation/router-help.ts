import _ from 'underscore';
import { sendPurchase } from '../../views/purchases';
import type { HelpAnswer } from '../answers';
import { plainTextOf } from '../formatting/plain-text';
import { player } from '../session/player';
import { goHome, idPath, pathSegment } from './router-requests';
import * as screens from './screens';

// Links with which friends ask for help. The result appears on a card over the home screen.

/** "battle/help_attack/" with the friend and the target. */
export function helpFight([, , friend, target]: string[]): void {
  help('do_help_attack', idPath(friend, target), ({ response }) => {
    // The card reads its message as markup, so escape it: names may contain "<".
    cardResponse('battle', { msg: _.escape(plainTextOf(response?.msg ?? '')) });
  });
}

/** "quests/help/" with the friend and the quest. */
export function helpQuest([, , friend, quest]: string[]): void {
  help('do_quest_help', idPath(friend, quest), ({ response }) => cardResponse('quest', { msg: response?.msg }));
}

/** "minigame/help_friend/" with the game, the friend and when they asked. */
export function helpMinigame([, , game, friend, time]: string[]): void {
  help('minigame_help_friend', idPath(game, friend, time), (answer) => cardResponse('minigame', answer));
}

/** "profile/recruit/" with the contract that the friend sent. */
export function helpRecruit([, , contract]: string[]): void {
  help('do_contract_help_sr', pathSegment(contract), (answer) => cardResponse('recruit', answer));
}

/** "play/punch/" with the friend and the punch. */
export async function helpPunch([, , friend, punch]: string[]): Promise<void> {
  const ids = idPath(punch, friend);
  if (!ids) {
    goHome();
    return;
  }
  const name = player().get('name');
  const answer = await sendPurchase(`do_punch_help/${ids}`);
  if (answer) screens.socialFeed().parseResponse('punch', answer, name);
}

/** Shows the result on a card. The kind of help decides where the answer holds its message. */
export function cardResponse(kind: 'battle' | 'quest' | 'minigame' | 'recruit', { msg, response }: HelpAnswer): void {
  const text = kind === 'recruit' ? response?.msg : msg;
  screens.inlineCard().render('modal', text || 'Unable to Help!');
}

type Help = 'do_help_attack' | 'do_quest_help' | 'minigame_help_friend' | 'do_contract_help_sr';

/**
 * Opens the home screen and sends the help request, which may bring the player a reward. If the link lacks ids, it only
 * opens the home screen.
 */
function help(request: Help, ids: string | undefined, tell: (answer: HelpAnswer) => void): void {
  goHome(undefined, async () => {
    const answer = ids && (await sendPurchase(`${request}/${ids}`));
    if (answer) tell(answer);
  });
}
