import $ from 'jquery';
import { inlineCard } from '../../application/navigation/screens';
import type { PiggyBank } from '../../models/player-record';
import { view, ZEPView } from '../../views/zep-view';
import { savings } from './piggy-bank';

/** Keeps the piggy bank, in which a part of all spent favor points gathers, whatever screen is open. */
@view<ShopSubView>({})
export class ShopSubView extends ZEPView {
  private bank?: PiggyBank;

  showPiggyBank(): void {
    inlineCard().render('piggy_bank');
  }

  /** Some records bring only what has changed. */
  updatePiggyBankProgressBar(bank: Partial<PiggyBank>): void {
    this.bank = { amount: 0, icon_image: '', ...this.bank, ...bank };
    $('.show-piggybank').remove();
    const vars = { ...this.bank, ...savings(this.bank) };
    $('.purse').append(this.framework.html('piggy_bank_progress_bar_template', vars));
  }

  async breakPiggyBank(): Promise<void> {
    const bank = await this.transact($('#bb_purchase_piggy_bank'), 'break_piggy_bank/', {
      expects: (broken) => (broken.amount_redeemed ? broken : undefined),
      refresh: 'nothing', // The card reloads itself afterwards.
    });
    if (!bank) return;
    this.updatePiggyBankProgressBar(bank);
    inlineCard().render('piggy_bank_break_response', bank);
  }
}
