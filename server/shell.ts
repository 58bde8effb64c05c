import { answers } from './answers';
import { addToRecord } from './world/player';

addToRecord(() => ({ show_discord: true }));

export const shell = answers({
  get_discord_modal_info: () => ({
    discord_promo_lang: {
      title: 'Join the longhouse!',
      bullets: ['Find a guild, or sailors for yours', 'Hear of events first', 'Argue about axes'],
      decline_button: 'Not now',
      join_button: 'Join',
    },
  }),
});
