import { answers, extendAnswers } from './answers';
import { nextNotice } from './world/notices';
import { addToRecord } from './world/player';

addToRecord(() => ({ show_discord: true }));

const notices = extendAnswers({ 'get_polled_data/': ({ player }) => ({ top_event: nextNotice(player) }) });

const promotion = answers({
  get_discord_modal_info: () => ({
    discord_promo_lang: {
      title: 'Join the longhouse!',
      bullets: ['Find a guild, or sailors for yours', 'Hear of events first', 'Argue about axes'],
      decline_button: 'Not now',
      join_button: 'Join',
    },
  }),
});

export const shell = [...notices, ...promotion];
