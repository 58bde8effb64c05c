import { answers } from '../answers';

export const later = answers({
  'load_bosses_new/:type': () => ({ bosses: [] }),
  'do_load_boss_new/:boss/:owner/:start/': () => ({ response: { txn: false, msg: 'Nobody knows that battle.' } }),
  'do_load_raid/:raid': () => ({ response: { txn: false, msg: 'Nobody knows that battle.' } }),
});
