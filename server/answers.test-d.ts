// What the compiler must refuse, since the client could not use it. Only the type check reads this.
import { answers, publicAnswers } from './answers';

export const refused = [
  // @ts-expect-error the client reads `txn`
  publicAnswers({ 'reset_email/': () => ({ msg: 'Sent.' }) }),
  // @ts-expect-error nobody asks this
  answers({ 'load_nothing/': () => ({}) }),
  // @ts-expect-error the path holds one id
  answers({ 'view_profile/:player': (_request, _player, _other) => ({}) }),
];
