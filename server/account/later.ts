import { answers } from '../answers';

export const later = answers({
  'load_kayako_faq/general': () => ({}),
  load_kayako_help: () => ({}),
  load_tutorial: () => ({ videos: [] }),
  get_discourse_account: () => ({}),
});
