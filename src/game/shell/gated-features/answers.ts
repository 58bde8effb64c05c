import type { Envelope } from '../../application/answers';

declare module '../../../framework/names' {
  interface Answers {
    'save_gated_unlocked_state/': Envelope;
  }
}
