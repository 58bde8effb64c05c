import type { Count } from './amounts';

export interface Item {
  src: string;
  name: string;
  qty?: Count;
  att?: Count;
  def?: Count;
  /** What else there is to say, after its values. */
  note?: string;
  /** The player has too few of it. */
  short?: boolean;
}

/** What `{{> item_tile_template}}` draws. It names every field, or those of the record around would show. */
export const itemTile = ({ src, name, qty, att, def, note, short }: Item): Item => ({
  src,
  name,
  qty,
  // A zero is worth showing, and only as text it shows.
  att: att?.toString(),
  def: def?.toString(),
  note,
  short,
});
