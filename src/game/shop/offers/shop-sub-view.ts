import $ from 'jquery';
import { inlineCard } from '../../application/navigation/screens';
import type { PiggyBank } from '../../models/player-record';
import { view, ZEPView } from '../../views/zep-view';
import { savingsProgress } from './piggy-bank';

/** Remembers the piggy bank, which saves a part of all favor points that the player spends. Lives as long as the page. */
@view<ShopSubView>({})
export class ShopSubView extends ZEPView {
  private bank?: PiggyBank;

  showPiggyBank(): void {
    inlineCard().render('piggy_bank');
  }

  /** Shows the bank's progress. `bank` may contain only the changed fields. */
  updatePiggyBankProgressBar(bank: Partial<PiggyBank>): void {
    this.bank = { amount: 0, icon_image: '', ...this.bank, ...bank };
    $('.show-piggybank').remove();
    const vars = { ...this.bank, ...savingsProgress(this.bank) };
    $('.purse').append(this.framework.html('piggy_bank_progress_bar_template', vars));
  }

  async breakPiggyBank(): Promise<void> {
    const bank = await this.transact($('#bb_purchase_piggy_bank'), 'break_piggy_bank/', {
      expects: (broken) => (broken.amount_redeemed ? broken : undefined),
      refresh: 'nothing', // The piggy bank's card reloads itself afterwards.
    });
    if (!bank) return;
    this.updatePiggyBankProgressBar(bank);
    inlineCard().render('piggy_bank_break_response', bank);
  }
}
