import { secondsFromNow } from '../../application/formatting/clock';
import type { InlineCard } from '../../cards/card';
import { cardFromAnswer } from '../../cards/card-from-answer';
import { continueButton, type Frame, prizeCard } from '../../cards/frames';
import type { InlineCardView } from '../../cards/inline-card-view';
import type { CardDefinitions } from '../../cards/table';
import type { PiggyBank } from '../../models/player-record';
import { ZEPLanguage } from '../../plugins';
import { drawCard, showCountdown } from '../../shell';
import { IN_BACKGROUND } from '../../views/requests';
import { numberIn } from '../../views/server-values';
import { piggyBankView } from '../screens';
import type { BrokenBank } from './answers';

declare module '../../cards/table' {
  interface InlineCards extends PiggyBankCards {}
}
interface PiggyBankCards {
  piggy_bank: undefined;
  piggy_bank_break_response: BrokenBank;
}

/** Calculates the progress of a piggy bank. Answers may bring only some of its numbers, so none of this is stored. */
export function savingsProgress({ amount, max }: Partial<PiggyBank>) {
  const [saved, limit] = [numberIn(amount), numberIn(max)];
  return {
    required: Math.max(0, limit - saved),
    percent: limit ? Math.min(100, (saved / limit) * 100) : 0,
    can_break: limit > 0 && saved >= limit,
  };
}

const bankCard: InlineCard<PiggyBank> = {
  template: 'generic_modal_template',
  vars(bank, host): Frame {
    const vars = { ...bank, ...savingsProgress(bank) };
    const title = ZEPLanguage.fetch('piggy_bank.title');
    return {
      title,
      content_html: host.markup('piggy_bank_modal_content_template', 'piggy_bank', vars),
      buttons: [
        vars.can_break ? { id: 'bb_purchase_piggy_bank', title, class: 'ember' } : { title, class: 'disabled' },
      ],
    };
  },
  taps: {
    async '#bb_purchase_piggy_bank'(host) {
      const isPresent = host.trackPresence();
      await piggyBankView().breakPiggyBank();
      // The card is only still open if the request failed. The bank may have been broken all the same, so load it again.
      if (isPresent()) refresh(host);
    },
  },
  drawn(host, bank) {
    piggyBankView().updatePiggyBankProgressBar(bank);
    showCountdown(host, '#piggy_bank_timer', secondsFromNow(bank.e_ts ?? 0), { refresh: () => refresh(host) });
  },
};

/** Draws the card again with the current bank, or closes it if there is none. */
function refresh(host: InlineCardView): void {
  const refused = () => void host.dismissCard();
  const draw = (_: unknown, bank: PiggyBank) => drawCard(host, bankCard, bank);
  host.ask('get_piggy_bank', draw, { ...IN_BACKGROUND, repeats: true, expects: 'amount', refused });
}

export const piggyBankCards: CardDefinitions<PiggyBankCards> = {
  // Always asks the server: the bank that the shop remembers may have been broken since.
  piggy_bank: cardFromAnswer('get_piggy_bank', bankCard, 'amount'),
  piggy_bank_break_response: prizeCard(({ amount_redeemed, bank_completed_image: src = '' }) => ({
    title: ZEPLanguage.fetch('piggy_bank_redeem.title'),
    msg: ZEPLanguage.fetch('piggy_bank_redeem.desc'),
    prizes: [{ name: `${amount_redeemed} ${ZEPLanguage.fetch('global.credit_long')}`, src, rarity: 'legendary' }],
    buttons: [continueButton('ember')],
  })),
};
