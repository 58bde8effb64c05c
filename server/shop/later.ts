import { answers } from '../answers';

export const later = answers({
  'get_crate_list/': () => ({}),
  'load_loyalty/': () => ({}),
});
