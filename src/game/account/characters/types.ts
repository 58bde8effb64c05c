import { ZEPLanguage } from '../../plugins';
import type { CharacterType } from './answers';

/** What each type is better at, with the colour that its people are lit in. */
const TYPES = {
  1: { text: 'char.char_type_1', tag: 'char.char_type_1_tag', type_icon: 'icon-energy', tint: 'moss' },
  2: { text: 'char.char_type_2', tag: 'char.char_type_2_tag', type_icon: 'icon-cash', tint: 'frost' },
  3: { text: 'char.char_type_3', tag: 'char.char_type_3_tag', type_icon: 'icon-health', tint: 'blood' },
} as const satisfies Record<CharacterType, object>;

/** The name of a type, what it is better at, and its look. A new type may be known to the server only. */
export function describe(type: CharacterType): object {
  const { text, tag, ...look } = TYPES[type] ?? TYPES[1];
  return { ...look, type_name: ZEPLanguage.fetch(text), type_tag: ZEPLanguage.fetch(tag) };
}
