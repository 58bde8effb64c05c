import { answers } from '../answers';

const TOO_LATE = 'Your friend no longer needs help.';
const refusal = { response: { txn: false, msg: 'The messenger has not come back yet.' } };

export const later = answers({
  'load_clan/': () => ({ clan: [] }),
  'load_squad/': () => ({ alliance: [] }),
  'load_social_new/': () => ({ social: [] }),
  'invite_user_new/:player': () => refusal,
  'do_accept_invite/:player': () => refusal,
  'do_ignore_invite/:player': () => refusal,
  'do_submit_invite_code/': () => ({ submit_code_response: { txn: false, msg: 'Nobody here gave out this code.' } }),
  'send_boosts/:kind': () => refusal,

  'do_help_attack/:friend/:target': () => ({ response: { msg: TOO_LATE } }),
  'do_quest_help/:friend/:quest': () => ({ response: { msg: TOO_LATE } }),
  'do_punch_help/:punch/:friend': () => ({}),
});
