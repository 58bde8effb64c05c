import { answers } from './answers';

export const shell = answers({
  get_discord_modal_info: () => ({}),
});
