/**
 * Exports the survey view and ties its key to the class name.
 */
declare module '../../../framework/names' {
  interface ViewKeys {
    nps_view: 'NetPromoterScoreView';
  }
}

export { NetPromoterScoreView } from './net-promoter-score-view';
