import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

declare module '../../../framework/names' {
  interface Answers {
    /** The answer repeats the rating, which decides on the closing message. */
    'submit_nps_survey/': Envelope & { values?: { rating?: Numeric } };
    'skip_nps_survey/': Envelope;
  }
}
