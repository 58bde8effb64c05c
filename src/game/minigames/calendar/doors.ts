import { flagIn, listOf, numberIn } from '../../views/server-values';
import type { Door, DoorsAnswer } from './answers';

/** The client chooses among so many. */
const PICTURES = 4;

/** A door as it is drawn. An open one has neither number nor picture. */
interface DrawnDoor extends Pick<Door, 'door' | 'row'> {
  open: boolean;
  /** Its column and row in the picture, from 0. */
  x: number;
  y: number;
  num?: number;
  color?: string;
  border?: string;
  door_img?: string;
  locks?: number;
}

export function prepareDoors({ doors, ...answer }: DoorsAnswer): DrawnDoor[] {
  const pictures = listOf(answer.door_imgs).slice(0, PICTURES);
  const all = listOf(doors);
  const columns = columnsFor(all.length);
  let last = '';
  return all.map(({ door, row, open, target_locks }, index) => {
    const place = { door, row, x: index % columns, y: Math.floor(index / columns) };
    if (flagIn(open)) return { ...place, open: true };
    // No two in a row look the same, unless there is only one picture.
    const others = pictures.filter((picture) => picture !== last);
    last = others[Math.floor(Math.random() * others.length)] ?? last;
    const [color, border] = index % 2 ? [answer.odd_color, answer.odd_border] : [answer.even_color, answer.even_border];
    return {
      ...place,
      open: false,
      num: index + 1,
      color: hexIn(color),
      border: hexIn(border),
      door_img: last,
      locks: numberIn(target_locks),
    };
  });
}

/** As many as leave the doors wide enough for a thumb. */
export const columnsFor = (doors: number): number => (doors > 16 ? 5 : doors > 9 ? 4 : 3);

/** Nothing else reaches a style. */
const hexIn = (color = ''): string | undefined => (/^[\da-f]{6}$/i.test(color) ? color : undefined);

/** "Dec 1, 12:05pm", by the clock of the device. */
export function dateOf(seconds: unknown): string | undefined {
  if (!numberIn(seconds)) return undefined;
  const date = new Date(numberIn(seconds) * 1000);
  const hours = date.getHours();
  const month = date.toLocaleString('en', { month: 'short' });
  const time = `${hours % 12 || 12}:${String(date.getMinutes()).padStart(2, '0')}${hours < 12 ? 'am' : 'pm'}`;
  return `${month} ${date.getDate()}, ${time}`;
}
