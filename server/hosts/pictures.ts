import { icons } from '@iconify-json/game-icons';

/** Words of the game that no icon has, or has in another sense. */
const MEANINGS: Record<string, string> = {
  ach: 'laurels trophy',
  achievement: 'laurels trophy',
  amazon: 'bow arrow',
  arena: 'crossed axes',
  armada: 'drakkar',
  arming: 'breastplate',
  armour: 'breastplate',
  attack: 'sword clash',
  avatar: 'viking head',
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
  fjord: 'mountains',
  fp: 'crown coin',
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
  loot: 'open treasure chest',
  lose: 'broken shield',
  loss: 'broken shield',
  loyalty: 'checked shield',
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
};
/** Say how a picture is used, not what it shows. */
const NOISE = new Set(
  'a b bg big card common default icon image img l large lg mobile no pack r sm small v white x'.split(' '),
);
const RUNES = ['knot', 'triquetra', 'menhir', 'viking-shield', 'rune-stone'];

/** "fp_coin_200x200.png" gives fp and coin. */
const wordsOf = (name: string): string[] =>
  (name.replace(/\.\w+$/, '').match(/[a-z]+/gi) ?? []).map((word) => word.toLowerCase().replace(/(?<!s)s$/, ''));

const iconsBy = new Map<string, string[]>();
for (const icon of Object.keys(icons.icons)) {
  for (const word of wordsOf(icon)) iconsBy.set(word, [...(iconsBy.get(word) ?? []), icon]);
}

const drawn = new Map<string, string>();

/** A stand-in for a picture: the icon that fits its file name best, bone on iron. */
export function draw(file: string): string {
  const picture = drawn.get(file) ?? frame(file, iconFor(file));
  drawn.set(file, picture);
  return picture;
}

export function iconFor(file: string): string {
  const words = wordsOf(file).filter((word) => !NOISE.has(word));
  const points = new Map<string, number>();
  words
    .flatMap((word) => wordsOf(MEANINGS[word] ?? word))
    .forEach((word, place) => {
      // The last word names the thing: a "wolf cloak" is a cloak.
      for (const icon of iconsBy.get(word) ?? []) points.set(icon, (points.get(icon) ?? 0) + 1 + place / 10);
    });
  // Words that the picture's name doesn't have count against an icon.
  const match = (icon: string) => (points.get(icon) ?? 0) - icon.split('-').length / 5;
  const [best] = [...points.keys()].sort((one, other) => match(other) - match(one));
  return best ?? (RUNES[file.length % RUNES.length] as string);
}

function frame(file: string, icon: string): string {
  if (file.includes('banner')) return banner(icon);
  // What is written on a background must stay readable.
  const look = /bg|background/.test(file) ? 'opacity=".1"' : 'transform="translate(61 61) scale(.76)"';
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 512 512" width="128" height="128" color="#ece3cf">
<linearGradient id="iron" x2="0" y2="1"><stop stop-color="#2e3d4c"/><stop offset="1" stop-color="#19222c"/></linearGradient>
<rect width="512" height="512" fill="url(#iron)"/><g ${look}>${icons.icons[icon]?.body}</g></svg>`;
}

/** Wide, with room for a title. */
const banner = (icon: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1900 512" width="475" height="128" color="#9fb0bf">
<linearGradient id="iron"><stop stop-color="#19222c"/><stop offset="1" stop-color="#42566a"/></linearGradient>
<rect width="1900" height="512" fill="url(#iron)"/><g transform="translate(1340 36) scale(.86)">${icons.icons[icon]?.body}</g></svg>`;
