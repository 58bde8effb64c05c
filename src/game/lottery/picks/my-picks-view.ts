/*
 * Lets the player put together tickets number by number and buy them in one request. `render`
 * creates the picks for this opening, the click handlers change them, and `drawPicks` then copies
 * their state to the page. The purchase has to cope with a card that was closed while the answer
 * was on its way.
 */
import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { lottery } from '../../application/navigation/screens';
import type { Numeric } from '../../views/server-values';
import { handleAnswer } from '../../views/transactions';
import { type ViewEvent, view } from '../../views/zep-view';
import { LotteryModalView } from '../lottery-modal-view';
import { exceedsLimit, priceOf, showPurchasedTickets, showTicketRefusal } from '../purchases';
import { twoDigits } from '../stones';
import { Picks } from './picks';

/** The card where players choose the numbers of their tickets. */
@view<MyPicksView>({
  events: {
    'click .lottery-number-select': 'lotteryNumberClicked',
    'click #new-button-span': 'newButtonClicked',
    'click .close-round': 'removeTicket',
    'click #buy-tickets-button-link': 'buyManualPicks',
  },
})
export class MyPicksView extends LotteryModalView {
  /**
   * Has no places until `render` replaces it with picks sized by the game's settings.
   */
  private picks = new Picks(0, 0);

  override render(draw_id: Numeric): void {
    const { select_numbers_max, lottery_number_column_max, max_ticket_number } =
      this.framework.config('lottery_settings');
    // The setting is the highest column counted from zero, so 4 would give five places.
    const places = lottery_number_column_max + 1;
    this.picks = new Picks(places, max_ticket_number);
    const vars = {
      draw_id,
      numbers: Array.from({ length: select_numbers_max }, (_, index) => twoDigits(index + 1)),
      places: Array.from({ length: places }, () => ''),
    };
    this.open(this.getText('lottery.lottery_my_picks'), this.markup('my_own_picks_modal_template', 'lottery', vars));
    // Has to follow `open`, which creates the elements that are updated here.
    this.drawPicks();
  }

  lotteryNumberClicked({ currentTarget }: ViewEvent): void {
    // The button's text is the number itself, such as '07', so it has to keep the two-digit form
    // that the picks are compared with.
    this.picks.toggle($(currentTarget).text());
    this.drawPicks();
  }

  newButtonClicked(): void {
    this.picks.add();
    this.drawPicks();
    this.animateTicket('60%');
  }

  removeTicket(): void {
    this.picks.remove();
    this.drawPicks();
    this.animateTicket('-60%');
  }

  async buyManualPicks(tap: ViewEvent): Promise<void> {
    // The button is disabled only by a CSS class, so taps can still arrive with an unfinished
    // ticket.
    if (!this.picks.isFull) return;
    // Has to begin before the request, to tell afterwards whether the card stayed open meanwhile.
    const isPresent = this.trackPresence();
    const ticket_numbers = this.picks.tickets.map((numbers) => numbers.join(' '));
    const answer = await this.buy(tap, 'buy_manual_pick/', { data: { ticket_numbers } });
    const isOpen = isPresent();
    // The answer got lost. Close the card to show the reloaded lottery, where the player sees their tickets.
    if (isOpen && answer === null) this.leave();
    // `isOpen` keeps its value from before `leave`, so a lost answer is still handled as one for
    // an open card.
    const isBought = handleAnswer(answer, isOpen, {
      expects: 'txn_result',
      draw: (_, answer) => showPurchasedTickets(answer),
      refused: (msg, answer) => {
        // Keep the chosen numbers, unless the player can't afford the tickets or has reached the daily limit.
        if (exceedsLimit(answer)) this.close();
        showTicketRefusal(msg, answer);
      },
      toast: () => this.getText('lottery.bought'),
      refresh: () => lottery().refresh(),
    });
    // The player may have closed the card before the purchase was done.
    if (isBought) lottery().refresh();
  }

  /** Updates the existing elements. Replacing them would lose quick taps. */
  private drawPicks(): void {
    const { tickets, current, isFull, canAdd } = this.picks;
    // Places after the last chosen number are emptied too: with two numbers, the stones from index
    // 2 on become blank.
    for (const [place, stone] of this.$('#lottery_pick > b').get().entries()) {
      $(stone).text(current[place] ?? '');
      $(stone).toggleClass('blank', place >= current.length);
    }
    for (const number of this.$('.lottery-number-select').get()) {
      $(number).toggleClass('matched', current.includes($(number).text()));
    }
    // Hidden only when there is nothing to remove, which is a single ticket without numbers.
    this.$('.close-round').toggleClass('invisible', tickets.length === 1 && !current.length);
    this.$('#new-button-span').toggleClass('disabled', !canAdd);
    this.$('#buy-tickets-button-link').toggleClass('disabled', !isFull);
    this.$('#pick-count').text(tickets.length);
    this.$('#pick-plural').toggleClass('hide', tickets.length === 1);
    this.$('#pick-price').text(priceOf(tickets.length));
  }

  private animateTicket(from: string): void {
    if (OrrinMobile.shouldDisableAnimations()) return;
    // The empty last keyframe stands for the element's own style, so the ticket slides from `from`
    // to its normal place.
    this.$('#lottery_pick')[0]?.animate([{ translate: from, opacity: 0 }, {}], { duration: 250, easing: 'ease-out' });
  }
}
