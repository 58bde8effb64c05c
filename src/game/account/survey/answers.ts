import type { Envelope } from '../../application/answers';
import type { Count } from '../../views/reading';

declare module '../../../framework/names' {
  interface Answers {
    /** The rating comes back: it chooses the thanks. */
    'submit_nps_survey/': Envelope & { values?: { rating?: Count } };
    'skip_nps_survey/': Envelope;
  }
}
