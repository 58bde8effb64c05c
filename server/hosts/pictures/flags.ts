import { fade, metalFor, pick } from './light';
import { cast } from './things';

/** Colours of the cloth, from top to bottom. */
const CLOTHS = {
  ember: ['#d2472b', '#6d170c'],
  frost: ['#3f86b8', '#123a58'],
  moss: ['#6f9c42', '#2c4c16'],
  violet: ['#8660c0', '#34205c'],
  gold: ['#d49a3a', '#6b4312'],
  steel: ['#4a5c6e', '#1a242f'],
};
type Cloth = keyof typeof CLOTHS;

const isCloth = (word: string): word is Cloth => Object.hasOwn(CLOTHS, word);

const TAIL = 'V232L100 196 24 232z';
const POINT = 'V198L100 236 24 198z';
const TEETH = 'V210L157 228 138 210 119 228 100 210 81 228 62 210 43 228 24 210z';
const TORN = 'V132L166 128 158 176 146 150 139 206 122 168 112 196 98 160 88 214 70 152 60 172 48 138 36 158 24 120z';

/** Shadows and highlights of the folds, from left to right. */
const FOLDS = ['#0007', '#fff3', '#0005', '#fff3', '#0004', '#fff3', '#0008'];

/** Draws a guild's flag on its bar. Guilds that have been disbanded have a torn one. */
export function flag(shape: string, words: string[]): string {
  const isTorn = words.includes('fallen');
  const name = words.filter((word) => word !== 'fallen').join();
  const cloth = words.find(isCloth) ?? pick(name, Object.keys(CLOTHS) as Cloth[]);
  const edge = `M24 18H176${isTorn ? TORN : pick(`${name}hem`, [TAIL, POINT, TEETH])}`;
  // Use steel on a golden cloth, where gold wouldn't be visible.
  const metal = metalFor([isTorn || cloth === 'gold' ? 'steel' : 'gold']);
  const folds = FOLDS.map((colour, index) => `<stop offset="${index / 6}" stop-color="${colour}"/>`).join('');
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 244" width="200" height="244">
${fade('cloth', CLOTHS[cloth])}<linearGradient id="folds">${folds}</linearGradient><clipPath id="edge"><path d="${edge}"/></clipPath>
<path fill="url(#cloth)" d="${edge}"/><path fill="none" stroke="${isTorn ? '#8a97a3' : '#e9b95c'}" stroke-width="12" clip-path="url(#edge)" d="${edge}"/>
<g transform="translate(${isTorn ? '52 26) scale(.19' : '41 50) scale(.23'})">${cast(shape, metal)}</g><path fill="url(#folds)" d="${edge}"/>
<path stroke="#2a1a0c" stroke-width="13" stroke-linecap="round" d="M10 16H190"/><path stroke="#b98238" stroke-width="8" stroke-linecap="round" d="M10 14H190"/><circle cx="11" cy="15" r="9" fill="#f0bb55"/><circle cx="189" cy="15" r="9" fill="#f0bb55"/></svg>`;
}
