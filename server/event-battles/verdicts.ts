import type { RequestResult } from '../../src/game/views/refusals';
import { resultOf } from '../world/refusal';
import type { Side } from './side';

export const UNKNOWN = 'Nobody here answers to that name.';
export const FORGOTTEN = 'Nobody remembers that war.';

/** Puts one of the others onto the player's list, or takes them off it. */
export function mark<S extends Side>(side: S, saved: Set<S>, other: S | undefined, isSaved: boolean): RequestResult {
  if (!other || other === side) return resultOf(UNKNOWN);
  if (isSaved) saved.add(other);
  else saved.delete(other);
  return resultOf(undefined, isSaved ? `${other.alias}: noted.` : `${other.alias}: forgotten.`);
}
