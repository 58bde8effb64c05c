import type { Markup } from '../../../framework/names';
import { NARROW, shorten } from '../../application/words/shorten';
import { type Count, listOf, numberIn } from '../../views/reading';

export interface Item {
  src: string;
  name?: string;
  /** In place of a name without a form. */
  name_html?: Markup;
  /** Before the name. */
  icon?: string;
  qty?: Count;
  /** How many have just become the player's. */
  got?: Count;
  att?: Count;
  def?: Count;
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
  qty: numberIn(qty) ? shorten(qty, NARROW) : qty,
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
