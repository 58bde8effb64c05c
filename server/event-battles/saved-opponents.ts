import type { RequestResult } from '../../src/game/views/refusals';
import { escapeHtml } from '../world/escape-html';
import { resultOf } from '../world/refusal';
import type { Side } from './side';

export const UNKNOWN_OPPONENT = "We couldn't find this opponent.";
export const UNKNOWN_WAR = "This war doesn't exist any more.";

/** Saves an opponent to the player's list, or removes them from it. */
export function saveOrRemove<S extends Side>(
  side: S,
  saved: Set<S>,
  other: S | undefined,
  isSaved: boolean,
): RequestResult {
  if (!other || other === side) return resultOf(UNKNOWN_OPPONENT);
  if (isSaved) saved.add(other);
  else saved.delete(other);
  return resultOf(
    undefined,
    isSaved ? `${escapeHtml(other.alias)} is on your list now.` : `${escapeHtml(other.alias)} is off your list.`,
  );
}
