import type { Envelope } from '../../application/answers';
import type { Numeric } from '../../views/server-values';

/** Whom the player may be. */
export interface CharacterChoices {
  char_items: Record<string, Character> | Character[];
  /** The one that is chosen, or shall seem so. */
  sel?: Numeric;
  /** The player may leave without a choice. */
  close?: boolean;
  /** A line below the portraits. So spelt by the server. */
  char_sugggested_lang?: string;
  /** A partner's phones have an offer of their own. */
  xperia?: boolean;
}

export interface Character {
  id: Numeric;
  src: string;
  type: CharacterType;
  name: string;
  /** One tap on the portrait is the choice. */
  new_char?: boolean;
  char_suggested?: boolean;
  suggested_image_overlay?: string;
  /** Favor points. */
  cost?: Numeric;
  /** What the player lacks for it. */
  locked?: string;
  action?: { class: string; icon?: string; text: string; disabled?: boolean };
  /** How fast energy, stamina and health return. */
  attr?: { icon: string; title: string; val: string }[];
  perks_enabled?: boolean;
  perks?: { desc: string }[];
  /** What the character brings along. */
  items?: { icon: string; name: string; qty: Numeric; att: Numeric; def: Numeric }[];
}

export type CharacterType = 1 | 2 | 3;

/** With the player's profile, where it worked. */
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
