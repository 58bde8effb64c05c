import { answers } from '../answers';

const refusal = { response: { txn: false, msg: 'Nobody here has learnt to fight yet.' } };

export const later = answers({
  'load_battle_list/': () => ({ battle: [] }),
  'load_hitlist/': () => ({ battle: [], type: 'hitlist' }),
  load_rivals: () => ({ rivals: [] }),
  'load_rivals/top_rivals': () => ({ rivals: [] }),
  'load_arming/': () => ({ arm: {} }),
  'load_arming_data/:kind': () => refusal,
  'do_attack_target_new/:target': () => refusal,
  'do_attack_target_new/:target/:boost': () => refusal,
  'do_punch_target/:target': () => refusal,
  'do_add_to_hitlist_target/:target/:step': () => refusal,
});
