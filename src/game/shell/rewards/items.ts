import type { Markup } from '../../../framework/names';
import { formatShort, NARROW_LIMIT } from '../../application/formatting/number-formats';
import { listOf, type Numeric, numberIn } from '../../views/server-values';

export interface Item {
  src: string;
  name?: string;
  /** Name with markup, instead of `name`. */
  name_html?: Markup;
  /** Icon before the name. */
  icon?: string;
  qty?: Numeric;
  /** Number that the player has just received. */
  got?: Numeric;
  att?: Numeric;
  def?: Numeric;
  /** Additional text after the item's strength. */
  note?: string;
  /** Marks an item that the player has too few of. */
  short?: boolean;
}

/** Returns the variables of `{{> item_tile_template}}`, which would take missing fields from the record around it. */
export const itemTile = ({ src, name, name_html, icon, qty, got, att, def, note, short }: Item): Item => ({
  src,
  name,
  name_html,
  icon,
  qty: numberIn(qty) ? formatShort(qty, NARROW_LIMIT) : qty,
  got,
  // As text, because the template leaves out the number 0.
  att: att?.toString(),
  def: def?.toString(),
  note,
  short,
});

/** Rarities from common to legendary. Each is also a CSS class that sets a colour. */
export const RARITIES = ['common', 'uncommon', 'rare', 'epic', 'legendary'];

/** Returns the names of items as a list for a toast: "Axe, Bow". */
export const namesOf = (items: { name: string }[] | null | undefined): string =>
  listOf(items)
    .map(({ name }) => name)
    .join(', ');
