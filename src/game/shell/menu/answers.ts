import type { Envelope } from '../../application/answers';

declare module '../../../framework/names' {
  // Each goes to the screen that it is for.
  interface Answers {
    get_discord_modal_info: Envelope;
    'load_kayako_faq/general': Envelope;
    load_kayako_help: Envelope;
    load_tutorial: Envelope & { videos?: object[] };
    get_discourse_account: Envelope & { discourse_account?: object };
  }
}
