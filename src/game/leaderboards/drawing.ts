import { OrrinMobile, player } from '../application';
import { faceOf } from '../shell';
import { flagIn, numberIn } from '../views/server-values';
import type { ZEPView } from '../views/zep-view';
import type { BoardRow } from './answers';
import type { Column } from './boards';

const METALS = ['gold', 'steel', 'copper'];

/**
 * Returns a function that converts a row for the templates. `place` is 0 for the player's own row below the list, whose
 * rank is unknown.
 */
export const rowVars =
  (view: ZEPView, columns: Column[], sort: string) =>
  (row: BoardRow, place = 0): object => {
    const { uid, alias, img } = row;
    const own = isOwn(row);
    const is_departed = alias !== undefined;
    const name = `${alias ?? row.name ?? 0}`;
    // Boards of guilds can't be sorted. Their last column decides the ranking.
    const chosen = columns.find((column) => column.sort === sort) ?? (is_departed ? undefined : columns.at(-1));
    const medal = METALS[place - 1];
    return {
      place,
      own,
      name,
      guild: row.faction_text,
      // Without an id there is no profile to open.
      uid: numberIn(uid) ? uid : '',
      ...faceOf({ name, src: own ? player().get('src') : img }),
      ...(medal && { medal, leads: place === 1, wreath: view.getImage(`leaderboard_${place}` as 'leaderboard_1') }),
      ...(!place && { ribbon: view.getImage('leaderboard_you') }),
      is_departed,
      figures: columns.map((column) => ({ value: formatFigure(row[column.column]), chosen: column === chosen })),
      ...(chosen && { title: view.getText(`leaderboard.${chosen.title}`), value: formatFigure(row[chosen.column]) }),
      // On the podium, columns without a sort order are shown as notes.
      notes: columns
        .filter((column) => !column.sort && column !== chosen)
        .map(({ column }) => formatFigure(row[column])),
    };
  };

export const isOwn = ({ self }: BoardRow): boolean => self !== undefined && flagIn(self) !== false;

/** Returns the template variables of the columns' headings. */
export const headVars = (view: ZEPView, columns: Column[], current: string): object[] =>
  columns.map(({ title, sort }) => ({
    name: view.getText(`leaderboard.${title}`),
    sort,
    chosen: sort !== undefined && sort === current,
  }));

/** Shortens numbers with more than six digits. */
function formatFigure(value: unknown): string {
  const number = numberIn(value);
  if (number >= 1e6) return `${OrrinMobile.formatNumber(number)}`;
  return number ? OrrinMobile.commaSplitNumber(number) : `${value || 0}`;
}
