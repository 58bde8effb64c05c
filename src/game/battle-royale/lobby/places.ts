import type { Numeric } from '../../views/server-values';

/** Sorts entries by place, numerically: 10 comes after 9. */
export const entriesByPlace = <T>(places: Record<string, T> | null | undefined): [place: number, entry: T][] =>
  Object.entries(places ?? {})
    .map(([place, entry]): [number, T] => [Number(place), entry])
    .sort(([one], [other]) => one - other);

const MEDALS = ['first', 'second', 'third'];

/** Template variables for the place in a row. */
export const placeVars = (place: number) => ({
  rank: place,
  even: place % 2 === 0,
  rank_class: MEDALS[place - 1] ?? false,
});

export const isNumber = (count: Numeric | null | undefined): boolean =>
  count !== undefined && count !== null && count !== '' && !Number.isNaN(Number(String(count).replace(/,/g, '')));
