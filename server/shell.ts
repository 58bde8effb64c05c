import type { Envelope } from '../src/game/application/answers';
import { answers } from './answers';

declare module '../src/framework/names' {
  interface Answers {
    'get_carousel_data/': Envelope;
  }
}

/** What the shell opens. */
export const shell = answers({
  'load_home_new/': () => ({}),
  'get_carousel_data/': () => ({}),
  'do_load_mobile_chat/': () => ({ room: 'world' }),
  get_discord_modal_info: () => ({}),
  'load_kayako_faq/general': () => ({}),
  load_kayako_help: () => ({}),
  load_tutorial: () => ({ videos: [] }),
  get_discourse_account: () => ({}),
});
