import _ from 'underscore';
import type { Answers } from '../../../../framework/names';
import { player } from '../../../application';
import { inlineCard, profile } from '../../../application/navigation/screens';
import { ABOVE_CARDS, showToast } from '../../../views/notices';
import { sendPurchase } from '../../../views/purchases';
import { refusalIn } from '../../../views/refusals';
import type { ZEPView } from '../../../views/zep-view';

type Price = Answers['can_change_name/'];

/** Loads the price of a new name and opens the card for changing it. */
export function openNameCard(view: ZEPView): void {
  view.ask(
    'can_change_name/',
    ({ msg, cost }) => {
      inlineCard().render('change_name', { msg, cost, callback: (name) => changeName(view, name) });
    },
    // The first change is free, so the price may be missing.
    { expects: (answer: Price) => answer },
  );
}

/** Sends the new name. The card prevents other purchases meanwhile. */
async function changeName(view: ZEPView, name: string): Promise<void> {
  const answer = await sendPurchase('change_name/', { data: { name } });
  if (answer === null) {
    // The name may have changed, and the card's price may be outdated. Close it and reload the player's record.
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
  inlineCard().render('modal', answer.msg || _.escape(name));
  profile().loadProfile();
}
