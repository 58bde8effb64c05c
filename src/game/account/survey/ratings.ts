import type { TextKey } from '../../../framework/names';

export const RATINGS = Array.from({ length: 11 }, (_, rating) => rating);

/** The color of the slider, from the given rating upwards. */
const COLORS: [from: number, color: string][] = [
  [7, 'moss'],
  [4, 'amber'],
  [0, 'ember'],
];
const THANKS: [from: number, text: TextKey][] = [
  [9, 'nps.high'],
  [7, 'nps.midrange'],
  [0, 'nps.poor'],
];

export const colorOf = (rating: number): string => COLORS.find(([from]) => rating >= from)?.[1] ?? '';

/** Returns the closing message for a rating. The server may leave the rating out. */
export const thanksFor = (rating: number | string | undefined): TextKey =>
  THANKS.find(([from]) => Number.parseInt(String(rating), 10) >= from)?.[1] ?? 'nps.thanks';
