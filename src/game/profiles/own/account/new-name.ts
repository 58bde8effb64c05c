import type { Answers } from '../../../../framework/names';
import { player } from '../../../application';
import { inlineCard, profile } from '../../../application/navigation/screens';
import { ABOVE_CARDS, showToast } from '../../../views/notices';
import { sendPurchase } from '../../../views/purchases';
import { refusalIn } from '../../../views/refusals';
import type { ZEPView } from '../../../views/zep-view';

type Price = Answers['can_change_name/'];

/** The card tells what a new name costs. */
export function askForName(view: ZEPView): void {
  view.ask(
    'can_change_name/',
    ({ msg, cost }) => {
      inlineCard().render('change_name', { msg, cost, callback: (name) => changeName(view, name) });
    },
    // The first one may come without a price.
    { expects: (answer: Price) => answer },
  );
}

/** The card sees to it that nothing else is paid meanwhile. */
async function changeName(view: ZEPView, name: string): Promise<void> {
  const answer = await sendPurchase('change_name/', { data: { name } });
  if (answer === null) {
    // It may be done, and the next name costs more than the card says. The page has it from the player's record.
    inlineCard().dismissCard();
    view.refreshFrom('refresh_user/', () => profile().loadProfile());
  }
  if (!answer) return;
  const refusal = refusalIn(answer, 'txn');
  if (refusal) {
    showToast('failure', refusal.msg || view.getText('profile.invalid_name'), ABOVE_CARDS);
    return;
  }
  inlineCard().dismissCard();
  if (player().isInFtue()) {
    player().logFTUEStage('name_change_input');
    return;
  }
  inlineCard().render('modal', answer.msg || name);
  profile().loadProfile();
}
