import { answers, extendAnswers } from '../answers';
import { addToRecord, type Player } from '../world/player';
import { refusal } from '../world/refusal';
import { emailErrorOf } from './addresses';
import { isVerificationPending, sendVerification, wasVerificationSent } from './verification';

const state = (player: Player) => ({
  // An address that was only entered for the newsletter doesn't secure the account.
  has_email: !player.isGuest || wasVerificationSent(player),
  tp_pending: isVerificationPending(player),
});
addToRecord(state);

export const accounts = [
  answers({
    'secure_account/': ({ world, player, text }) => {
      const password = text('password_1');
      if (!player.isGuest) return refusal("You've already secured your account.");
      const error = emailErrorOf(text('email').trim(), world, player);
      if (error) return refusal(error);
      if (!password || password !== text('password_2')) return refusal('The passwords do not match.');
      world.openAccount(player, text('email'), password);
      sendVerification(player);
      return { txn: true };
    },
    'resend_secure_email/': ({ player }) => {
      if (!isVerificationPending(player)) return refusal("You've already verified your e-mail address.");
      sendVerification(player);
      return { txn: true };
    },
  }),
  // An address becomes verified after a while, without any request that would update the player's record. Send its
  // state with each poll instead.
  extendAnswers({ 'get_polled_data/': ({ player }) => (wasVerificationSent(player) ? { user: state(player) } : {}) }),
].flat();
