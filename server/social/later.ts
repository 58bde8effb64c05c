import { answers } from '../answers';

const TOO_LATE = 'Your friend no longer needs help.';

export const later = answers({
  'load_social_new/': () => ({ social: [] }),

  'do_help_attack/:friend/:target': () => ({ response: { msg: TOO_LATE } }),
  'do_quest_help/:friend/:quest': () => ({ response: { msg: TOO_LATE } }),
  'do_punch_help/:punch/:friend': () => ({}),
});
