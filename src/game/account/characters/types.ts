import { ZEPLanguage } from '../../plugins';
import type { CharacterType } from './answers';

/** The strength of each type of character, and the colour of its portraits. */
const TYPES = {
  1: { text: 'char.char_type_1', tag: 'char.char_type_1_tag', type_icon: 'icon-energy', tint: 'moss' },
  2: { text: 'char.char_type_2', tag: 'char.char_type_2_tag', type_icon: 'icon-cash', tint: 'frost' },
  3: { text: 'char.char_type_3', tag: 'char.char_type_3_tag', type_icon: 'icon-health', tint: 'blood' },
} as const satisfies Record<CharacterType, object>;

/** Returns the template variables of a type. Unknown types look like the first one. */
export function typeVars(type: CharacterType): object {
  const { text, tag, ...look } = TYPES[type] ?? TYPES[1];
  return { ...look, type_name: ZEPLanguage.fetch(text), type_tag: ZEPLanguage.fetch(tag) };
}
