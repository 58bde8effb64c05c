import { answers } from './answers';

/** What the footer and the menus open. */
export const shell = answers({
  'do_load_mobile_chat/': () => ({ room: 'world' }),
  get_discord_modal_info: () => ({}),
  'load_kayako_faq/general': () => ({}),
  load_kayako_help: () => ({}),
  load_tutorial: () => ({ videos: [] }),
  get_discourse_account: () => ({}),
});
