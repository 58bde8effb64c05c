import { adds, answers } from '../answers';
import { keep } from '../world';
import { MINUTE, now } from '../world/clock';
import { addToRecord, type Player } from '../world/player';
import { faultOf } from './addresses';

/** No letter is ever sent. It counts as read after a while. */
const READING = MINUTE;
const letters = keep((_player: Player) => ({ sentAt: Number.NEGATIVE_INFINITY }));
const isPending = (player: Player): boolean => now() - letters(player).sentAt < READING;

const state = (player: Player) => ({
  has_email: player.email !== '' || !player.isGuest,
  tp_pending: isPending(player),
});
addToRecord(state);

export const accounts = [
  answers({
    'secure_account/': ({ world, player, text }) => {
      const password = text('password_1');
      if (!player.isGuest) return { txn: false, msg: 'Your account is secured already.' };
      const fault = faultOf(text('email').trim(), world, player);
      if (fault) return { txn: false, msg: fault };
      if (!password || password !== text('password_2')) return { txn: false, msg: 'The passwords do not match.' };
      world.openAccount(player, text('email'), password);
      letters(player).sentAt = now();
      return { txn: true };
    },
    'resend_secure_email/': ({ player }) => {
      if (!isPending(player)) return { txn: false, msg: 'Your e-mail address is verified already.' };
      letters(player).sentAt = now();
      return { txn: true };
    },
  }),
  // Time alone changes no record that the client would hear of.
  adds({ 'get_polled_data/': ({ player }) => (letters(player).sentAt > 0 ? { user: state(player) } : {}) }),
].flat();
