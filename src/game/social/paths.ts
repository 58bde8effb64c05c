import { pathSegment } from '../application/navigation/router-requests';
import type { Numeric } from '../views/server-values';

/** The path of an operation on these ids, or nothing where one is missing. Items have names for ids. */
export function pathOf<O extends string>(
  operation: O,
  ...ids: (Numeric | null | undefined)[]
): `${O}/${string}` | undefined {
  const pieces = ids.map((id) => pathSegment(`${id ?? ''}`));
  return pieces.includes(undefined) ? undefined : `${operation}/${pieces.join('/')}`;
}
