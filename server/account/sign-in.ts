import { publicAnswers } from '../answers';
import { refusal } from '../world/refusal';

export const signIn = publicAnswers({
  'login_tp_user/': ({ world, text }) => {
    const access_token = world.signIn(text('email'), text('pass'));
    return access_token ? { result: true, access_token } : { result: false };
  },
  'reset_email/': () => refusal('This server sends no e-mails.'),
});
