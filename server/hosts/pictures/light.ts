/** Colours of each metal, from the lit upper edge to the lower one. */
const METALS = {
  gold: ['#fff3c4', '#f0bb55', '#98602a'],
  steel: ['#f4fbff', '#a3bace', '#3f5872'],
  copper: ['#ffd7a3', '#c4803f', '#5e2e12'],
  bone: ['#fff6e2', '#dccfb4', '#5d6670'],
  frost: ['#e9f8ff', '#5fb4e4', '#1b5480'],
  moss: ['#ecfdd2', '#86bd55', '#365f1c'],
  ember: ['#ffd9ca', '#e5583c', '#8d1d0f'],
  violet: ['#f0e0ff', '#a07be0', '#44267f'],
} satisfies Record<string, string[]>;
type Metal = keyof typeof METALS;

const isMetal = (word: string): word is Metal => Object.hasOwn(METALS, word);

/** Materials of things that aren't made of steel. */
const MADE_OF: [Metal, string][] = [
  [
    'gold',
    'achievement amber award chest coin crown cup gem horn jewel key laurel leaderboard loyalty medal money ofr rank rune token trophy treasure xp',
  ],
  [
    'copper',
    'arrow bag barn barrel beer belt boat book boot bow crate drakkar drum fish fur goat house hut leather longhouse meat net pouch rope sack scroll torch village wood wooden',
  ],
  ['bone', 'bone claw egg fang feather fist hand head skeleton skull teeth tooth tusk undead wing'],
  ['frost', 'energy ice lightning'],
  ['moss', 'stamina herb leaf pine tree'],
  ['ember', 'fire flame health heart drink potion present price sale'],
  ['violet', 'fp favor magic'],
];

const metalOf = new Map(MADE_OF.flatMap(([metal, words]) => words.split(' ').map((word) => [word, metal])));

export function metalFor(words: string[]): string[] {
  const metal = words.find(isMetal) ?? words.map((word) => metalOf.get(word)).find(Boolean);
  return METALS[metal ?? 'steel'];
}

const GLOWS = { frost: '#58abe0', ember: '#e86a38', gold: '#edb24c', moss: '#86bd55', violet: '#a07be0' };
type Glow = keyof typeof GLOWS;

/** Returns the colour behind a person or boss, which is always the same for a name. */
export function glowFor(words: string[]): string {
  const named = words.find((word): word is Glow => Object.hasOwn(GLOWS, word));
  return named ? GLOWS[named] : pick(words.join(), Object.values(GLOWS));
}

/** Chosen because it spreads the colours evenly over the people and bosses of this world. */
const SEED = 2141204;

/** Returns a random generator for whole numbers below `end`. Each name always gives the same numbers. */
export function dice(name: string): (end: number) => number {
  let state = SEED;
  for (const letter of name) state = Math.imul(state ^ letter.charCodeAt(0), 16777619);
  return (end) => {
    state = Math.imul(state ^ (state >>> 15), 2246822519) + 1;
    return ((state ^ (state >>> 13)) >>> 0) % end;
  };
}

export const pick = <T>(name: string, list: T[]): T => list[dice(name)(list.length)] as T;

/** Returns a vertical gradient with evenly spaced colours. */
export const fade = (id: string, colours: string[]): string =>
  `<linearGradient id="${id}" x2="0" y2="1">${colours
    .map((colour, index) => `<stop offset="${+(index / (colours.length - 1)).toFixed(2)}" stop-color="${colour}"/>`)
    .join('')}</linearGradient>`;

/** Returns a radial gradient that fades out towards the edge. */
export const glow = (id: string, colour: string, strength = 1): string =>
  `<radialGradient id="${id}"><stop stop-color="${colour}" stop-opacity="${strength}"/><stop offset=".5" stop-color="${colour}" stop-opacity="${+(strength * 0.35).toFixed(2)}"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient>`;
