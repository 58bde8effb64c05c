import { openAnswers } from './answers';

declare module '../src/framework/names' {
  interface Answers {
    /** Asked by its whole address, and read as text. */
    'login_tp_user/': { result: boolean; access_token?: string };
    'reset_email/': { txn: boolean; msg?: string };
  }
}

export const account = openAnswers({
  'login_tp_user/': ({ world, text }) => {
    const access_token = world.signIn(text('email'), text('pass'));
    return access_token ? { result: true, access_token } : { result: false };
  },
  'reset_email/': () => ({ txn: false, msg: 'This server sends no e-mails.' }),
});
