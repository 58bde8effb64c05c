import { answers } from '../answers';

export const later = answers({
  'load_minigame_list/all': () => ({ minigames: [] }),
  'load_lottery_data/': () => ({ lottery_data: {} }),
  'minigame_help_friend/:game/:friend/:time': () => ({ msg: 'Your friend no longer needs help.' }),
});
