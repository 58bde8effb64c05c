import { answers } from '../answers';

export const later = answers({
  'do_load_mobile_chat/': () => ({ room: 'world' }),
});
