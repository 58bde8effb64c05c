import type { Envelope } from '../../application/answers';

declare module '../../../framework/names' {
  interface Answers {
    get_discord_modal_info: Envelope;
  }
}
