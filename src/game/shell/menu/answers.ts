import type { Envelope } from '../../application/answers';

export interface DiscordInvitation extends Envelope {
  discord_promo_lang?: { title: string; bullets: string[]; decline_button: string; join_button: string };
}

declare module '../../../framework/names' {
  interface Answers {
    get_discord_modal_info: DiscordInvitation;
  }
}
