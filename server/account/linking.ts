import type { LinkState } from '../../src/game/shell/home/answers';
import { answers, extendAnswers, type PlayerRequest } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { createStore } from '../world';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { emailErrorOf } from './addresses';
import { sendVerification, wasVerificationSent } from './verification';

/** Favor Points for guests who enter their e-mail address. */
const REWARD = 25;
const MISTYPED = /@(gmial|gamil|gmal|hotmial|yaho|outlok)\.|\.(con|cmo)$/i;

const state = createStore((_player: Player) => ({ isRewardDue: false }));

const isLinked = (player: Player): boolean => !player.isGuest || wasVerificationSent(player);

const offer = (): LinkState => ({
  can_upgrade: true,
  fp_reward: REWARD,
  show_resend: false,
  email: '',
  lock_email: false,
  warning_msg: '',
});

function reward(player: Player) {
  state(player).isRewardDue = false;
  player.favorPoints += REWARD;
  return { image: `${PICTURES}fp_coin_stack.png`, rb_name: `${REWARD} Favor Points` };
}

function link({ world, player, text }: PlayerRequest, isConfirmed: boolean) {
  const email = text('email').trim();
  if (isLinked(player)) return refusal('Your account already has an e-mail address.');
  const error = emailErrorOf(email, world, player);
  if (error) return refusal(error);
  if (MISTYPED.test(email) && !isConfirmed) {
    return { txn: false, show_continue: true, msg: '%s Is this address right? It looks like a typo.' };
  }
  player.email = email;
  sendVerification(player);
  state(player).isRewardDue = true;
  return { txn: true, msg: "%s We've sent you a verification email!" };
}

/**
 * Links a guest's account to an e-mail address. The first password that is used with it on the portal becomes its
 * password.
 */
export const linking = [
  answers({
    'submit_link_account_email/0': (request) => ({ link_state: link(request, false) }),
    'submit_link_account_email/1': (request) => ({ link_state: link(request, true) }),
    'submit_link_account_resend/': () => ({ link_state: { txn: true, msg: "%s We've sent it once more." } }),
  }),
  extendAnswers({
    'load_home_new/': ({ player }) => ({
      link_state: isLinked(player) ? undefined : offer(),
      account_link_reward: state(player).isRewardDue ? reward(player) : undefined,
    }),
  }),
].flat();
