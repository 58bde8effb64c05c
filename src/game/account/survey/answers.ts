import type { Envelope } from '../../application/answers';

declare module '../../../framework/names' {
  interface Answers {
    /** The rating comes back: it chooses the thanks. */
    'submit_nps_survey/': Envelope & { values?: { rating?: number | string } };
    'skip_nps_survey/': Envelope;
  }
}
