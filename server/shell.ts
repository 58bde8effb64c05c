import type { Envelope } from '../src/game/application/answers';
import { answers } from './answers';

declare module '../src/framework/names' {
  interface Answers {
    'get_carousel_data/': Envelope;
    'do_load_mobile_chat/': Envelope;
  }
}

export const shell = answers({
  'load_home_new/': () => ({}),
  'get_carousel_data/': () => ({}),
  'do_load_mobile_chat/': () => ({}),
});
