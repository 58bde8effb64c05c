import { faceOf, pictureOf } from '../shell';
import type { Ally } from './answers';

/** What a row, or a place at the fire, shows of an ally: who has no profile picture stands there in full. */
export function faceOfAlly<A extends Ally>(ally: A) {
  const name = ally.name || [ally.alias_0, ally.alias_1].filter(Boolean).join(' ');
  const src = ally.src ? pictureOf(ally) : ally.csrc;
  return { ...ally, name, ...faceOf({ name, src }) };
}
