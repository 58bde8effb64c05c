import { pathOf } from '../paths';

/** What allies call for help with, and how many ids name the call. */
const CALLS = { quest: 2, punch: 2, contract: 1, minigame: 3 };
export type Call = keyof typeof CALLS;

/** So many ids of an entry, behind the first piece, which only marks it: "x_1001_12". */
export function idsIn(id = '', count = 1): (string | undefined)[] {
  const pieces = id.split('_').slice(1);
  return Array.from({ length: count }, (_, place) => pieces[place]);
}

/** The request that answers a call, or nothing where the id of its entry says too little. */
export function helpPath(call: Call, id?: string) {
  const path = pathOf(`do_${call}_help`, ...idsIn(id, CALLS[call]));
  // Links leave that out.
  return path && call === 'quest' ? (`${path}/1` as const) : path;
}
