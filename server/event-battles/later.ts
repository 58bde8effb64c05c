import { answers } from '../answers';

const refusal = { response: { txn: false, msg: 'There is no war to spend war tokens on.' } };

export const later = answers({
  'do_refill_war_tokens/': () => refusal,
  'do_refill_war_tokens/:player': () => refusal,
});
