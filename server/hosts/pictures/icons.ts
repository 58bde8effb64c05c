import { icons } from '@iconify-json/game-icons';

/** Icons for words that have no icon of their own, or one with another meaning. */
const MEANINGS = new Map(
  Object.entries({
    ach: 'laurels trophy',
    achievement: 'laurels trophy',
    amazon: 'bow arrow',
    arena: 'crossed axes',
    armada: 'drakkar',
    arming: 'breastplate',
    armour: 'breastplate',
    attack: 'sword clash',
    avatar: 'viking head',
    axe: 'battle axe',
    bay: 'icebergs',
    boss: 'sea serpent',
    boost: 'drink me',
    bullet: 'skeleton key',
    center: 'viking church',
    char: 'viking head',
    character: 'viking head',
    chip: 'token',
    crate: 'wooden crate',
    deal: 'shaking hands',
    energy: 'focused lightning',
    facebook: 'friends',
    faction: 'vertical banner',
    farm: 'barn',
    fb: 'three friends',
    fight: 'crossed axes',
    fjord: 'drakkar',
    fp: 'rune stone',
    gift: 'present',
    google: 'world',
    handed: 'fist',
    health: 'hearts',
    home: 'viking longhouse',
    host: 'dwarf face',
    invite: 'three friends',
    item: 'swap bag',
    land: 'viking longhouse',
    leaderboard: 'podium',
    lock: 'padlock',
    login: 'drakkar',
    loot: 'locked chest',
    lose: 'broken shield',
    loss: 'broken shield',
    loyalty: 'checked shield',
    money: 'two coins',
    off: 'price tag',
    photo: 'viking head',
    quest: 'drakkar',
    raid: 'drakkar dragon',
    sale: 'price tag',
    skill: 'star medal',
    smithy: 'anvil',
    soldier: 'viking helmet',
    stamina: 'crossed swords',
    undead: 'skeleton',
    war: 'battle axe',
    weapon: 'battle axe',
    win: 'laurels trophy',
    wood: 'pine tree',
    xp: 'star medal',
  }),
);
/** Words that say how a picture is used, not what it shows. */
const NOISE = new Set(
  'a b background banner bg big card common dead default icon image img l large lg mobile no pack r sm small stack v white x'.split(
    ' ',
  ),
);
const RUNES = ['knot', 'triquetra', 'menhir', 'viking-shield', 'rune-stone'];

/** Splits a file name into words: "fp_coin_200x200.png" becomes fp and coin. */
export const wordsOf = (name: string): string[] =>
  (name.replace(/\.\w+$/, '').match(/[a-z]+/gi) ?? []).map((word) => word.toLowerCase().replace(/(?<!s)s$/, ''));

const iconsByWord = new Map<string, string[]>();
for (const icon of Object.keys(icons.icons)) {
  for (const word of wordsOf(icon)) iconsByWord.set(word, [...(iconsByWord.get(word) ?? []), icon]);
}

export function iconFor(file: string): string {
  const words = wordsOf(file).filter((word) => !NOISE.has(word));
  const points = new Map<string, number>();
  words
    .flatMap((word) => wordsOf(MEANINGS.get(word) ?? word))
    .forEach((word, place) => {
      // Later words count more: a "wolf cloak" is a cloak.
      for (const icon of iconsByWord.get(word) ?? []) points.set(icon, (points.get(icon) ?? 0) + 1 + place / 10);
    });
  // Prefer icons without additional words.
  const match = (icon: string) => (points.get(icon) ?? 0) - icon.split('-').length / 5;
  const [best] = [...points.keys()].sort((one, other) => match(other) - match(one));
  return best ?? (RUNES[file.length % RUNES.length] as string);
}

/** Returns an icon's path, on a grid of 512 x 512. */
export const shapeOf = (icon: string): string => / d="([^"]+)"/.exec(icons.icons[icon]?.body ?? '')?.[1] ?? '';
