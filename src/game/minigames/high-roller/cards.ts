import { numberIn } from '../../views/server-values';
import type { PlayingCard } from './answers';

/** Icons of the suits. The server numbers them from 1. */
const SUITS = ['icon-axe', 'icon-war-token', 'icon-ship', 'icon-raven'];
const FIGURES: Partial<Record<string, string>> = { J: 'icon-jack', Q: 'icon-queen', K: 'icon-king' };
/** Number of suit symbols in each of the card's three columns. */
const SYMBOL_COLUMNS: Partial<Record<string, [number, number, number]>> = {
  2: [0, 2, 0],
  3: [0, 3, 0],
  4: [2, 0, 2],
  5: [2, 1, 2],
  6: [3, 0, 3],
  7: [3, 1, 3],
  8: [3, 2, 3],
  9: [4, 1, 4],
  10: [4, 2, 4],
};

/** Returns the variables of `highroller_card_contents_template`. */
export function faceOf({ class: suit, symbol }: PlayingCard) {
  const icon = SUITS[numberIn(suit) - 1];
  const columns = SYMBOL_COLUMNS[symbol]?.map((count) => ({ signs: Array<true>(count).fill(true) }));
  return { symbol: String(symbol), icon, columns, figure: !columns && (FIGURES[symbol] ?? icon) };
}
