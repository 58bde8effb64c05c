import { COMMON_ITEMS } from './items';
import { Meter } from './meter';
import { Player } from './player';

/** Start values for new players, by the names of items and of fields of `Player`. */
export type Beginning = Record<string, number>;

/** Start values for veterans, with numbers as long as they get. */
export const VETERAN: Beginning = {
  level: 80,
  experience: 512,
  skillPoints: 245,
  attack: 1480,
  defence: 1395,
  cash: 9_876_543_210,
  bank: 8_765_432_109,
  favorPoints: 12_345,
  loyaltyPoints: 23_456,
  lootChests: 120,
  landParts: 340,
};

const FIELDS = Object.entries(new Player(0, '', ''))
  .filter(([, value]) => ['number', 'boolean'].includes(typeof value) || value instanceof Meter)
  .map(([name]) => name)
  .filter((name) => !['id', 'since', 'isGuest', 'isNeighbour'].includes(name))
  .concat(Object.keys(COMMON_ITEMS));

/** Reads start values such as "level=12,energy=2". Returns an error message if the text is wrong. */
export function readBeginning(text: string): Beginning | string {
  const pairs = text.split(',').map((part) => part.split('='));
  const wrong = pairs.find(([name = '', value = '']) => !FIELDS.includes(name) || !/^\d+$/.test(value));
  if (wrong) return `"${wrong.join('=')}" isn't a field with a number. The fields are ${FIELDS.join(', ')}.`;
  return Object.fromEntries(pairs.map(([name, value]) => [name, Number(value)]));
}

export function beginWith(player: Player, beginning: Beginning): void {
  for (const [name, value] of Object.entries(beginning)) {
    const field = player[name as keyof Player];
    if (name in COMMON_ITEMS) Object.assign(player.items, { [name]: value });
    else if (field instanceof Meter) field.add(value - field.value());
    else Object.assign(player, { [name]: typeof field === 'boolean' ? value > 0 : value });
  }
}
