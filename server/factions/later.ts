import { answers } from '../answers';

const refusal = { txn: false, msg: 'No guild has a hall here yet.' };

export const later = answers({
  'load_faction/:guild': () => refusal,
  'load_faction/:guild/:card': () => refusal,
});
