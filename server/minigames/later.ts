import { answers } from '../answers';

export const later = answers({
  'load_lottery_data/': () => ({ lottery_data: {} }),
});
