import type { Markup } from '../../../framework/names';
import { formatShort, NARROW_LIMIT } from '../../application/formatting/number-formats';
import { listOf, type Numeric, numberIn } from '../../views/server-values';

export interface Item {
  src: string;
  name?: string;
  /** In place of a name without a form. */
  name_html?: Markup;
  /** Before the name. */
  icon?: string;
  qty?: Numeric;
  /** How many have just become the player's. */
  got?: Numeric;
  att?: Numeric;
  def?: Numeric;
  /** What else there is to say, after its values. */
  note?: string;
  /** The player has too few of it. */
  short?: boolean;
}

/** What `{{> item_tile_template}}` draws. It names every field, or those of the record around would show. */
export const itemTile = ({ src, name, name_html, icon, qty, got, att, def, note, short }: Item): Item => ({
  src,
  name,
  name_html,
  icon,
  qty: numberIn(qty) ? formatShort(qty, NARROW_LIMIT) : qty,
  got,
  // A zero is worth showing, and only as text it shows.
  att: att?.toString(),
  def: def?.toString(),
  note,
  short,
});

/** From the least precious to the most. Each is a class, too, with a colour of its own. */
export const RARITIES = ['common', 'uncommon', 'rare', 'epic', 'legendary'];

/** For what is told in passing. */
export const namesOf = (items: { name: string }[] | null | undefined): string =>
  listOf(items)
    .map(({ name }) => name)
    .join(', ');
