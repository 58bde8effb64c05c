import { answers } from '../answers';

export const later = answers({
  'load_bosses_new/:type': () => ({ bosses: [] }),
  'do_load_boss_new/:boss/:owner/:start/': () => ({ boss: {} }),
  'do_load_raid/:raid': () => ({ boss: {} }),
});
