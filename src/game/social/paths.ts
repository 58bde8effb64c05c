import { pathPiece } from '../application/navigation/router-requests';
import type { Count } from '../views/reading';

/** The path of an operation on these ids, or nothing where one is missing. Items have names for ids. */
export function pathOf<O extends string>(
  operation: O,
  ...ids: (Count | null | undefined)[]
): `${O}/${string}` | undefined {
  const pieces = ids.map((id) => pathPiece(`${id ?? ''}`));
  return pieces.includes(undefined) ? undefined : `${operation}/${pieces.join('/')}`;
}
