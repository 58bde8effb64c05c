// Positions of the flags on the map, in pixels of its picture. The player's own guild is at the bottom.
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

/** Number of opponents that fit on the map. */
export const MAX_GUILDS = ISLES.length;

interface Place {
  /** Both in percent of the map. */
  left: number;
  top: number;
}

const placeOf = ([x, y]: readonly [number, number]): Place => ({ left: (100 * x) / WIDTH, top: (100 * y) / HEIGHT });

export const homePlace = placeOf(HOME);
export const islePlaces: Place[] = ISLES.map(placeOf);

/** Returns a curved SVG path from the player's island to another one, and the position of the ship halfway. */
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
