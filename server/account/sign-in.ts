import { openAnswers } from '../answers';

export const signIn = openAnswers({
  'login_tp_user/': ({ world, text }) => {
    const access_token = world.signIn(text('email'), text('pass'));
    return access_token ? { result: true, access_token } : { result: false };
  },
  'reset_email/': () => ({ txn: false, msg: 'This server sends no e-mails.' }),
});
