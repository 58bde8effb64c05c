import { idPath } from '../../application/navigation/router-requests';

/** What allies call for help with, and how many ids name the call. */
const CALLS = { quest: 2, punch: 2, contract: 1, minigame: 3 };
export type Call = keyof typeof CALLS;

/** The pieces behind the first, which only marks the entry: "x_1001_12". */
export const piecesOf = (id: string): string[] => id.split('_').slice(1);

/** The request that answers a call, or nothing where the id of its entry says too little. */
export function helpPath(call: Call, id: string) {
  const pieces = piecesOf(id);
  const path = idPath(...Array.from({ length: CALLS[call] }, (_, place) => pieces[place]));
  // From the feed, as links do without it.
  return path && (`do_${call}_help/${path}${call === 'quest' ? '/1' : ''}` as const);
}
