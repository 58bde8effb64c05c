import { pathOf } from '../paths';

/** Kinds of help that players ask for, with the number of ids in such a request. */
const ID_COUNTS = { quest: 2, punch: 2, contract: 1, minigame: 3 };
export type HelpKind = keyof typeof ID_COUNTS;

/** Returns the first `count` ids of an element id such as "x_1001_12". The leading "x" is only a marker. */
export function idsIn(id = '', count = 1): (string | undefined)[] {
  const pieces = id.split('_').slice(1);
  return Array.from({ length: count }, (_, place) => pieces[place]);
}

/** Returns the path of the request that helps, or undefined if the element id lacks an id. */
export function helpPath(kind: HelpKind, id?: string) {
  const path = pathOf(`do_${kind}_help`, ...idsIn(id, ID_COUNTS[kind]));
  // The 1 tells the server that the player helps from the news and not through a link.
  return path && kind === 'quest' ? (`${path}/1` as const) : path;
}
