import { OrrinMobile, player } from '../application';
import { ABOVE_CARDS, animateNumber, showToast } from '../shell';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { BankInfo } from './answers';

/** Content of the bank card. Other players can't steal gold that is deposited here. */
@view<BankView>({
  id: 'bank_content',
  events: {
    'click .withdraw-action': 'withdraw',
    'click .withdraw-all-action': 'withdrawAll',
    'click .deposit-action': 'deposit',
    'click .deposit-all-action': 'depositAll',
  },
})
export class BankView extends ZEPView {
  override render({ deposit_fee }: BankInfo): HTMLElement {
    const { bank, cash } = this.balances();
    const vars = { bank, cash, size: fontSizeFor(bank), deposit_fee, warning: this.limitWarning() };
    this.$el.html(this.markup('bank_template', 'bank', vars));
    this.updateButtons();
    // The balances may also change without an answer to this view, such as after a lost one.
    this.stopListening();
    this.listenTo(player(), 'change:bank change:cash', this.showBalances);
    return this.el;
  }

  withdraw(tap: ViewEvent): void {
    this.transfer(tap, 'do_withdraw/', '#withdraw_amount');
  }

  withdrawAll(tap: ViewEvent): void {
    this.transfer(tap, 'do_withdraw_all/');
  }

  deposit(tap: ViewEvent): void {
    this.transfer(tap, 'do_deposit/', '#deposit_amount');
  }

  depositAll(tap: ViewEvent): void {
    this.transfer(tap, 'do_deposit_all/');
  }

  /** Sends the amount as it was typed, since the server checks it. Clears the fields after each answer. */
  private transfer(tap: ViewEvent, path: `do_${'withdraw' | 'deposit'}${'' | '_all'}/`, field?: string): void {
    const finish = (kind: 'success' | 'failure', msg?: string) => {
      this.$('input').val('');
      if (msg) showToast(kind, msg, ABOVE_CARDS);
    };
    this.transact(tap, path, {
      data: field ? { cash: this.$(field).val() } : {},
      draw: ({ response }) => finish('success', response?.msg),
      refused: (msg = this.getText('panel.refused')) => finish('failure', msg),
      refresh: 'nothing',
    });
  }

  private showBalances(): void {
    const { bank, cash } = this.balances();
    animateNumber(this.$('#user_bank_balance').css('font-size', fontSizeFor(bank)), bank);
    this.$('#bank_balance').add('#profile_bank_balance').text(bank);
    this.$('#cash_balance').text(cash);
    this.updateButtons();
  }

  /** Disables the buttons for an empty balance. */
  private updateButtons(): void {
    this.$('#withdraw_content .button').prop('disabled', !player().get('bank'));
    this.$('#deposit_content .button').prop('disabled', !player().get('cash'));
  }

  private balances(): Record<'bank' | 'cash', string> {
    const { bank = 0, cash = 0 } = player().attributes;
    return { bank: OrrinMobile.commaSplitNumber(bank), cash: OrrinMobile.commaSplitNumber(cash) };
  }

  /** Returns a warning if the gold is near the maximum, above which it would be lost. */
  private limitWarning(): string {
    const { max_cash_thresh: cash, max_bank_thresh: bank } = player().attributes;
    const place = cash && bank ? 'both' : cash ? 'cash' : bank ? 'bank' : undefined;
    return place ? this.getText(`bank.max_${place}_threshold_msg`) : '';
  }
}

/** Returns the largest font size at which the balance fits on one line. */
const fontSizeFor = (balance: string): string => `${Math.min(42, 460 / balance.length)}px`;
