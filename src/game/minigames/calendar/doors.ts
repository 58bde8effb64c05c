import { flagIn, listOf, numberIn } from '../../views/server-values';
import type { Door, DoorsAnswer } from './answers';

/** Number of door pictures that are used. */
const MAX_PICTURES = 4;

/** The template variables of a door. Open doors have no number and no picture. */
interface DrawnDoor extends Pick<Door, 'door' | 'row'> {
  open: boolean;
  /** Column and row on the screen, starting at 0. */
  x: number;
  y: number;
  num?: number;
  color?: string;
  border?: string;
  door_img?: string;
  locks?: number;
}

export function prepareDoors({ doors, ...answer }: DoorsAnswer): DrawnDoor[] {
  const pictures = listOf(answer.door_imgs).slice(0, MAX_PICTURES);
  const all = listOf(doors);
  const columns = columnsFor(all.length);
  let last = '';
  return all.map(({ door, row, open, target_locks }, index) => {
    const place = { door, row, x: index % columns, y: Math.floor(index / columns) };
    if (flagIn(open)) return { ...place, open: true };
    // Neighbouring doors get different pictures, unless there is only one.
    const others = pictures.filter((picture) => picture !== last);
    last = others[Math.floor(Math.random() * others.length)] ?? last;
    const [color, border] = index % 2 ? [answer.odd_color, answer.odd_border] : [answer.even_color, answer.even_border];
    return {
      ...place,
      open: false,
      num: index + 1,
      color: safeHex(color),
      border: safeHex(border),
      door_img: last,
      locks: numberIn(target_locks),
    };
  });
}

/** Returns the number of columns. Doors must stay wide enough for a thumb. */
export const columnsFor = (doors: number): number => (doors > 16 ? 5 : doors > 9 ? 4 : 3);

/** Returns the colour only if it is six hex digits, because it is inserted into a style attribute. */
const safeHex = (color = ''): string | undefined => (/^[\da-f]{6}$/i.test(color) ? color : undefined);

/** Returns a date such as "Dec 1, 12:05pm", in the device's time zone. */
export function dateOf(seconds: unknown): string | undefined {
  if (!numberIn(seconds)) return undefined;
  const date = new Date(numberIn(seconds) * 1000);
  const hours = date.getHours();
  const month = date.toLocaleString('en', { month: 'short' });
  const time = `${hours % 12 || 12}:${String(date.getMinutes()).padStart(2, '0')}${hours < 12 ? 'am' : 'pm'}`;
  return `${month} ${date.getDate()}, ${time}`;
}
