import { answers } from '../answers';

export const chat = answers({
  'do_load_mobile_chat/': () => ({ room: 'world' }),
});
