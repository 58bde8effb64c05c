/*
 * Draws the lottery screen from a server answer and leads from its buttons to the cards and the
 * sale of quick picks. `showLottery` loads the answer, `launchInit` builds the container and
 * `draw` fills it; `refresh` runs only `draw`, so the container and the chosen number of quick
 * picks survive. `draw` also stores the id of the current draw, which the card for choosing
 * numbers receives when it is opened.
 */
import $ from 'jquery';
import { enterContext, load, OrrinMobile } from '../application';
import { header, screen } from '../application/navigation/screens';
import { showLotteryCountdown, showRefusal } from '../shell';
import { flagIn, isEmpty, isTruthy, numberIn } from '../views/server-values';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { LotteryAnswer } from './answers';
import { priceOf, showPurchasedTickets, showTicketRefusal } from './purchases';
import { stonesOf } from './stones';

const myPicks = screen('lottery_my_picks_view', 'MyPicksView');
const myTickets = screen('lottery_my_tickets_view', 'MyTicketsView');
const drawResults = screen('lottery_draw_results_view', 'DrawResultsView');
const about = screen('lottery_about_view', 'AboutLotteryView');

/** Numbers of tickets that can be bought with one tap. */
const QUICK_PICKS = [1, 3, 5, 10];

/** The daily lottery: the jackpot, the last draw and the sale of tickets. */
@view<LotteryView>({
  events: {
    'click #my-tickets-button, .bb_free_ticket': 'launchLotteryModal',
    'click #draw-results-button': 'launchDrawResultsModal',
    'click #about-the-lottery': 'launchAboutLotteryModal',
    'change #quick_pick_select': 'changeQuickPicks',
    'click #quick-pick-button': 'lotteryBuyQuickPick',
    'click #select-picks-button': 'launchLotteryMyPicksModal',
  },
})
export class LotteryView extends ZEPView {
  /**
   * Outlives a redraw, so the player's choice stays after a refresh. Only `launchInit` sets it
   * back to 1.
   */
  private quickPicks = 1;
  /**
   * Empty while the answer has no current draw, as when the lottery is closed.
   */
  private nextDraw: string | number = '';

  showLottery(): void {
    load('load_lottery_data/', (answer) => this.launchInit(answer));
  }

  /**
   * The container must be in the page before `setElement` looks it up, and `draw` writes into that
   * element. The refusal comes last, over a screen that is already drawn.
   */
  launchInit(answer: LotteryAnswer): void {
    header().setTitle(this.getText('header.lottery'));
    this.quickPicks = 1;
    $('#game_content').html('<div id="lottery_content"></div>');
    this.setElement($('#lottery_content'));
    this.$el.toggleClass('drawn', !OrrinMobile.shouldDisableAnimations());
    this.draw(answer);
    enterContext(this, 'inline', 'lottery_view');
    if (isClosedToPlayer(answer)) showRefusal(answer.lottery_error_msg);
  }

  /** Reloads the lottery after the player's tickets may have changed. */
  refresh(): void {
    this.refreshFrom('load_lottery_data/', (answer) => {
      this.$el.removeClass('drawn');
      this.draw(answer);
    });
  }

  /**
   * Also bound to the free ticket's button, because asking for the tickets is what collects the
   * free one.
   */
  launchLotteryModal(): void {
    this.ask('my_tickets_data', (answer) => myTickets().render(answer));
  }

  launchDrawResultsModal(): void {
    this.ask('load_lottery_draw_results/', (answer) => drawResults().render(answer));
  }

  launchAboutLotteryModal(): void {
    about().render();
  }

  launchLotteryMyPicksModal(): void {
    myPicks().render(this.nextDraw);
  }

  changeQuickPicks(): void {
    // A selection that gives 0 or NaN counts as one ticket.
    this.quickPicks = numberIn(this.$('#quick_pick_select').val()) || 1;
    this.$('#quick-pick-count').text(this.quickPicks);
  }

  lotteryBuyQuickPick(tap: ViewEvent): void {
    // The count comes from the field, not from the select, so `changeQuickPicks` has to keep both
    // in step.
    this.transact(tap, 'buy_quick_picks', {
      data: { numberOfTickets: this.quickPicks, req_id: 'LotteryView.buyQuickPick' },
      expects: 'txn_result',
      draw: (_, answer) => showPurchasedTickets(answer),
      refused: showTicketRefusal,
      toast: () => this.getText('lottery.bought'),
      refresh: () => this.refresh(),
    });
  }

  /** Draws the content into the existing screen. */
  private draw({ lottery_data, estimated_next_draw_in }: LotteryAnswer): void {
    // A closed lottery may send null or nothing here. The empty object lets the rest of the screen
    // be drawn all the same.
    const data = lottery_data ?? {};
    this.nextDraw = data.current_draw_id ?? '';
    const { my_tickets_alert_number: alert } = data;
    // The server may send a number in place of a flag.
    const hasBadge = isTruthy(alert);
    const { current_jackpot } = data;
    // Fractions are cut off: '1234.9' becomes '1,234'. The commas count towards `is_long`, so
    // '999,999' with 7 characters is not long, but '1,000,000' with 9 is.
    const jackpot = isEmpty(current_jackpot) ? '' : OrrinMobile.commaSplitNumber(Math.floor(numberIn(current_jackpot)));
    const vars = {
      ...data,
      jackpot,
      is_long: jackpot.length > 7,
      badge: hasBadge && numberIn(data.ticket_count),
      has_free_ticket: flagIn(data.lottery_free_ticket),
      numbers: stonesOf(data.last_draw_winning_numbers),
      quick_picks: this.quickPicks,
      offers: QUICK_PICKS.map((count) => ({
        count,
        several: count > 1,
        price: priceOf(count),
      })),
    };
    this.$el.html(this.markup('lottery_container_template', 'lottery', vars));
    // The select has just been replaced by new markup, so it needs the kept choice again.
    this.$('#quick_pick_select').val(this.quickPicks);
    // At the end of the countdown the refresh draws again, which starts the countdown to the
    // following draw.
    showLotteryCountdown(this, estimated_next_draw_in, () => this.refresh());
  }
}

/**
 * The level only refuses the player if its flag reads as exactly `false`, for example from '0'.
 * Other results of `flagIn` for that field are no refusal.
 */
const isClosedToPlayer = ({
  lottery_closed,
  valid_level_requirement,
  invalid_lottery_version,
}: LotteryAnswer): boolean =>
  Boolean(flagIn(lottery_closed) || flagIn(invalid_lottery_version)) || flagIn(valid_level_requirement) === false;
