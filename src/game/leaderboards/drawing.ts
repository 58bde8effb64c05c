import { OrrinMobile, player } from '../application';
import { faceOf } from '../shell';
import { flagIn, numberIn } from '../views/server-values';
import type { ZEPView } from '../views/zep-view';
import type { BoardRow } from './answers';
import type { Column } from './boards';

const METALS = ['gold', 'steel', 'copper'];

/** What the templates show of each row, by its place. Nobody knows the player's own where it isn't on the page. */
export const ranked =
  (view: ZEPView, columns: Column[], sort: string) =>
  (row: BoardRow, place = 0): object => {
    const { uid, alias, img } = row;
    const own = isOwn(row);
    const is_departed = alias !== undefined;
    const name = `${alias ?? row.name ?? 0}`;
    // Guilds are known by their last column.
    const chosen = columns.find((column) => column.sort === sort) ?? (is_departed ? undefined : columns.at(-1));
    const medal = METALS[place - 1];
    return {
      place,
      own,
      name,
      guild: row.faction_text,
      // Some are not to be found.
      uid: numberIn(uid) ? uid : '',
      ...faceOf({ name, src: own ? player().get('src') : img }),
      ...(medal && { medal, leads: place === 1, wreath: view.getImage(`leaderboard_${place}` as 'leaderboard_1') }),
      ...(!place && { ribbon: view.getImage('leaderboard_you') }),
      is_departed,
      figures: columns.map((column) => ({ value: written(row[column.column]), chosen: column === chosen })),
      ...(chosen && { title: view.getText(`leaderboard.${chosen.title}`), value: written(row[chosen.column]) }),
      // By all other columns a board can be sorted.
      notes: columns.filter((column) => !column.sort && column !== chosen).map(({ column }) => written(row[column])),
    };
  };

export const isOwn = ({ self }: BoardRow): boolean => self !== undefined && flagIn(self) !== false;

/** A tap on a head asks for its order. */
export const headsOf = (view: ZEPView, columns: Column[], current: string): object[] =>
  columns.map(({ title, sort }) => ({
    name: view.getText(`leaderboard.${title}`),
    sort,
    chosen: sort !== undefined && sort === current,
  }));

/** There is room for six digits. */
function written(value: unknown): string {
  const number = numberIn(value);
  if (number >= 1e6) return `${OrrinMobile.formatNumber(number)}`;
  return number ? OrrinMobile.commaSplitNumber(number) : `${value || 0}`;
}
