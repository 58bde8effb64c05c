/**
 * Merges the lottery's view keys into the shared `ViewKeys` interface, so that each key is tied to
 * a class name at compile time, and re-exports the view classes behind those keys.
 */
declare module '../../framework/names' {
  interface ViewKeys {
    lottery_view: 'LotteryView';
    lottery_modal_view: 'LotteryModalView';
    lottery_my_picks_view: 'MyPicksView';
    lottery_my_tickets_view: 'MyTicketsView';
    lottery_draw_results_view: 'DrawResultsView';
    lottery_about_view: 'AboutLotteryView';
  }
}

export { LotteryModalView } from './lottery-modal-view';
export { LotteryView } from './lottery-view';
export { MyPicksView } from './picks/my-picks-view';
export { AboutLotteryView } from './tickets/about-lottery-view';
export { DrawResultsView } from './tickets/draw-results-view';
export { MyTicketsView } from './tickets/my-tickets-view';
