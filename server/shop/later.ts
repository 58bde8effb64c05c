import { answers } from '../answers';

export const later = answers({
  'load_offers_new/': () => ({ offers: [] }),
  'load_inventory_new/': () => ({ inventory: [] }),
  'load_land/': () => ({ land: [] }),
});
