import { OrrinMobile, player } from '../application';
import { ABOVE_CARDS, animateNumber, showToast } from '../shell';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { BankInfo } from './answers';

/** What lies in the hoard, where nobody can rob it, and the way in and out. The card "bank" holds it. */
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
    const vars = { bank, cash, size: sizeFor(bank), deposit_fee, warning: this.warning() };
    this.$el.html(this.markup('bank_template', 'bank', vars));
    this.offer();
    // After a lost answer, too.
    this.stopListening();
    this.listenTo(player(), 'change:bank change:cash', this.showBalances);
    return this.el;
  }

  withdraw(tap: ViewEvent): void {
    this.move(tap, 'do_withdraw/', '#withdraw_amount');
  }

  withdrawAll(tap: ViewEvent): void {
    this.move(tap, 'do_withdraw_all/');
  }

  deposit(tap: ViewEvent): void {
    this.move(tap, 'do_deposit/', '#deposit_amount');
  }

  depositAll(tap: ViewEvent): void {
    this.move(tap, 'do_deposit_all/');
  }

  /** The server reads what was typed. The fields are empty after each answer. */
  private move(tap: ViewEvent, path: `do_${'withdraw' | 'deposit'}${'' | '_all'}/`, field?: string): void {
    const tell = (kind: 'success' | 'failure', msg?: string) => {
      this.$('input').val('');
      if (msg) showToast(kind, msg, ABOVE_CARDS);
    };
    this.transact(tap, path, {
      data: field ? { cash: this.$(field).val() } : {},
      draw: ({ response }) => tell('success', response?.msg),
      refused: (msg = this.getText('panel.refused')) => tell('failure', msg),
      refresh: 'nothing',
    });
  }

  private showBalances(): void {
    const { bank, cash } = this.balances();
    animateNumber(this.$('#user_bank_balance').css('font-size', sizeFor(bank)), bank);
    this.$('#bank_balance').add('#profile_bank_balance').text(bank);
    this.$('#cash_balance').text(cash);
    this.offer();
  }

  /** From nothing, nothing can be moved. */
  private offer(): void {
    this.$('#withdraw_content .button').prop('disabled', !player().get('bank'));
    this.$('#deposit_content .button').prop('disabled', !player().get('cash'));
  }

  private balances(): Record<'bank' | 'cash', string> {
    const { bank = 0, cash = 0 } = player().attributes;
    return { bank: OrrinMobile.commaSplitNumber(bank), cash: OrrinMobile.commaSplitNumber(cash) };
  }

  /** More gold than the game can count is lost. */
  private warning(): string {
    const { max_cash_thresh: cash, max_bank_thresh: bank } = player().attributes;
    const place = cash && bank ? 'both' : cash ? 'cash' : bank ? 'bank' : undefined;
    return place ? this.getText(`bank.max_${place}_threshold_msg`) : '';
  }
}

/** The largest type that a line has room for. */
const sizeFor = (balance: string): string => `${Math.min(42, 460 / balance.length)}px`;
