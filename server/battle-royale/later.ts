import { answers } from '../answers';

export const battleRoyale = answers({
  'load_battle_royale/': () => ({ lobby_view_data: {} }),
});
