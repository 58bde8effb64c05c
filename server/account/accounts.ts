import { answers, extendAnswers } from '../answers';
import { addToRecord, type Player } from '../world/player';
import { refusal } from '../world/refusal';
import { faultOf } from './addresses';
import { isLetterUnread, sendLetter, wasSentLetter } from './letters';

const state = (player: Player) => ({
  // An address for the newsletter alone secures no account.
  has_email: !player.isGuest || wasSentLetter(player),
  tp_pending: isLetterUnread(player),
});
addToRecord(state);

export const accounts = [
  answers({
    'secure_account/': ({ world, player, text }) => {
      const password = text('password_1');
      if (!player.isGuest) return refusal('Your account is secured already.');
      const fault = faultOf(text('email').trim(), world, player);
      if (fault) return refusal(fault);
      if (!password || password !== text('password_2')) return refusal('The passwords do not match.');
      world.openAccount(player, text('email'), password);
      sendLetter(player);
      return { txn: true };
    },
    'resend_secure_email/': ({ player }) => {
      if (!isLetterUnread(player)) return refusal('Your e-mail address is verified already.');
      sendLetter(player);
      return { txn: true };
    },
  }),
  // Time alone changes no record that the client would hear of.
  extendAnswers({ 'get_polled_data/': ({ player }) => (wasSentLetter(player) ? { user: state(player) } : {}) }),
].flat();
