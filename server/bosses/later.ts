import { answers } from '../answers';

export const later = answers({
  'do_load_raid/:raid': () => ({ response: { txn: false, msg: 'Nobody knows that battle.' } }),
});
