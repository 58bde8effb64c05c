// Answers that the compiler must refuse because the client couldn't use them. Only the type check reads this file.
import { answers, publicAnswers } from './answers';

export const refused = [
  // @ts-expect-error the client reads `txn`
  publicAnswers({ 'reset_email/': () => ({ msg: 'Sent.' }) }),
  // @ts-expect-error the client never sends this request
  answers({ 'load_nothing/': () => ({}) }),
  // @ts-expect-error the path has only one id
  answers({ 'view_profile/:player': (_request, _player, _other) => ({}) }),
];
