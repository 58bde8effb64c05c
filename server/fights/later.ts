import { answers } from '../answers';

const refusal = { response: { txn: false, msg: 'Nobody here has learnt that yet.' } };

export const later = answers({
  'load_hitlist/': () => ({ battle: [], type: 'hitlist' }),
  'do_hitlist_attack_target_new/:target': () => refusal,
  'do_ask_for_battle_help/': () => refusal,
  'do_add_to_hitlist_target/:target/:step': () => refusal,
});
