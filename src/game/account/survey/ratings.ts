import type { TextKey } from '../../../framework/names';

export const RATINGS = Array.from({ length: 11 }, (_, rating) => rating);

/** From the best down, each from its rating on. */
const LOOKS: [from: number, color: string][] = [
  [7, 'moss'],
  [4, 'amber'],
  [0, 'ember'],
];
const THANKS: [from: number, text: TextKey][] = [
  [9, 'nps.high'],
  [7, 'nps.midrange'],
  [0, 'nps.poor'],
];

export const lookOf = (rating: number): string => LOOKS.find(([from]) => rating >= from)?.[1] ?? '';

/** The server may not say what the rating was. */
export const thanksFor = (rating: number | string | undefined): TextKey =>
  THANKS.find(([from]) => Number.parseInt(String(rating), 10) >= from)?.[1] ?? 'nps.thanks';
