import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

/** The characters that the player can choose from. */
export interface CharacterChoices {
  char_items: Record<string, Character> | Character[];
  /** Id of the character whose details are shown first. */
  sel?: Numeric;
  /** Whether the player can close the selector without choosing. */
  close?: boolean;
  /** Text below the portraits. The server really spells this field with three g. */
  char_sugggested_lang?: string;
  /** Whether the device is a partner's phone, which unlocks an exclusive character. */
  xperia?: boolean;
}

export interface Character {
  id: Numeric;
  src: string;
  type: CharacterType;
  name: string;
  /** Tapping the portrait chooses the character at once, without showing details. */
  new_char?: boolean;
  char_suggested?: boolean;
  suggested_image_overlay?: string;
  /** Favor points. */
  cost?: Numeric;
  /** Requirement that the player doesn't meet yet, such as "Level 5". */
  locked?: string;
  action?: { class: string; icon?: string; text: string; disabled?: boolean };
  /** Regeneration of energy, stamina and health. */
  attr?: { icon: string; title: string; val: string }[];
  perks_enabled?: boolean;
  perks?: { desc: string }[];
  /** Items that the player gets with the character. */
  items?: { icon: string; name: string; qty: Numeric; att: Numeric; def: Numeric }[];
}

export type CharacterType = 1 | 2 | 3;

/** If the choice succeeded, the other fields are the player's profile. */
export interface ChosenCharacter extends Envelope {
  txn?: boolean;
  [field: string]: unknown;
}

declare module '../../../framework/names' {
  interface Answers {
    'load_char_select/': Envelope & { char_data?: CharacterChoices };
    [path: `do_char_select/${string}`]: ChosenCharacter;
  }
  interface SharedObjects {
    char_data: object;
  }
}
