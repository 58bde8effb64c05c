import { answers } from '../answers';

const refusal = { response: { txn: false, msg: 'Nobody here has learnt that yet.' } };

export const later = answers({
  'load_hitlist/': () => ({ battle: [], type: 'hitlist' }),
  load_rivals: () => ({ rivals: [] }),
  'load_rivals/top_rivals': () => ({ rivals: [] }),
  'hide_show_rival/:shown/:rival': () => ({}),
  'do_hitlist_attack_target_new/:target': () => refusal,
  'do_ask_for_battle_help/': () => refusal,
  'do_punch_target/:target': () => refusal,
  'do_add_to_hitlist_target/:target/:step': () => refusal,
});
