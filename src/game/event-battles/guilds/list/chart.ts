/** Where the flags stand on the chart, in parts of its width and height. The player's own guild is in front. */
const WIDTH = 320;
const HEIGHT = 290;
const ISLES = [
  [56, 66],
  [160, 50],
  [266, 72],
  [52, 176],
  [270, 184],
] as const;
const HOME = [160, 236] as const;

/** So many guilds have a place. */
export const ROOM = ISLES.length;

interface Place {
  /** In percent. */
  left: number;
  top: number;
}

const placeOf = ([x, y]: readonly [number, number]): Place => ({ left: (100 * x) / WIDTH, top: (100 * y) / HEIGHT });

export const home = placeOf(HOME);
export const isles: Place[] = ISLES.map(placeOf);

/** From the player's island to another, in a bow around what lies between, with a ship half-way. */
export function routeTo(isle: number): { path: string; ship: Place } {
  const [x, y] = ISLES[isle] ?? HOME;
  const [from, to, bow] = [
    [HOME[0], HOME[1] - 24],
    [x, y + 22],
    [HOME[0] + (x - HOME[0]) * 0.2, (HOME[1] + y) / 2 - 10],
  ] as const;
  const half = (index: 0 | 1) => from[index] / 4 + bow[index] / 2 + to[index] / 4;
  return { path: `M${from}Q${bow} ${to}`, ship: placeOf([half(0), half(1)]) };
}
