import { answers } from '../answers';

const refusal = { response: { txn: false, msg: 'Nobody here has learnt that yet.' } };

export const later = answers({
  'do_ask_for_battle_help/': () => refusal,
});
