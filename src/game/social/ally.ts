import { faceOf, pictureOf } from '../shell';
import type { Ally } from './answers';

/** Returns the name and face of an ally for a template. Without a profile picture, it shows the whole character. */
export function faceOfAlly<A extends Ally>(ally: A) {
  const name = ally.name || [ally.alias_0, ally.alias_1].filter(Boolean).join(' ');
  const src = ally.src ? pictureOf(ally) : ally.csrc;
  return { ...ally, name, ...faceOf({ name, src }) };
}
