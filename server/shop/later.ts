import { answers } from '../answers';

export const later = answers({
  'load_offers_new/': () => ({ offers: [] }),
  'get_crate_list/': () => ({}),
  'load_loyalty/': () => ({}),
  'load_land/': () => ({ land: [] }),
});
