import { answers } from '../answers';

export const later = answers({
  'load_battle_royale/': () => ({ lobby_view_data: {} }),
});
