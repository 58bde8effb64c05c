// Every picture name works: the words of the file name choose the icon ("battle_axe.png"), and the folder decides how it
// is drawn.
//
//   people/pirate_captain.png     a face in front of a glow
//   avatars/dwarf_face.png        the same on a dark, opaque circle, which covers another picture
//   borders/ember_ring.png        a frame for a face
//   flags/raven.png               a guild's flag, 200 x 244; flags/fallen_raven.png is torn
//   places/barn.png               a building at night, for cards, slots and rows
//   bosses/sea_serpent.png        a giant behind a tiny ship; bosses/dead_sea_serpent.png is the same scene at dawn
//   moons/drakkar.png             calm water in front of a huge moon, 320 x 400
//   hunts/raven.png               a target on a branch in front of that moon, with a crosshair
//   grounds/                      backgrounds of whole screens or their headers; KINDS lists the names
//   seasons/drakkar.png           wide, under northern lights
//   banners/sea_dragon.png        wide, with room for a title
//   backgrounds/longhouse.png     as tall as a phone, and dark enough for texts
//   anything else                 an object made of metal
//
// A colour in the name (gold, steel, copper, bone, frost, moss, ember, violet) replaces the usual one:
// "violet_chest.png". For flags it is the colour of the cloth.
import { basename } from 'node:path';
import { flag } from './flags';
import { arena, branch, calendar, chart, hunt, island } from './games';
import { camp, dusk, lights } from './grounds';
import { iconFor, shapeOf, wordsOf } from './icons';
import { background, banner, boss, deadBoss, place, season } from './scenes';
import { avatar, border, face, thing } from './things';

type Draw = (shape: string, words: string[]) => string;

/** How to draw a picture, by its path. The first match counts. Many older names have no folder. */
const KINDS: [RegExp, Draw][] = [
  [/avatars\//, avatar],
  [/borders\//, border],
  [/people\/|character|photo|avatar/, face],
  [/flags\//, flag],
  [/moons\//, calendar],
  [/hunts\//, hunt],
  [/grounds\/campfire/, camp],
  [/grounds\/northern_lights/, lights],
  [/grounds\/burning_sky/, dusk],
  [/grounds\/arena/, arena],
  [/grounds\/sea_chart/, chart],
  [/grounds\/island/, island],
  [/grounds\/branch/, branch],
  [/banner/, banner],
  [/backgrounds\/|_bg/, background],
  [/seasons\//, season],
  [/bosses\/dead_/, deadBoss],
  [/bosses\//, boss],
  [/(places|grounds)\//, place],
];

/** Icons for file names that don't say what they show. */
const MEANINGS: [RegExp, string][] = [
  [/(leaderboard|rank_ribbon)_1/, 'gold_laurels'],
  [/(leaderboard|rank_ribbon)_2/, 'steel_laurels'],
  [/(leaderboard|rank_ribbon)_3/, 'copper_laurels'],
  [/leaderboard_you/, 'gold_viking_head'],
  [/minigame_card_title/, 'gold_card_ace_spades'],
];

const drawn = new Map<string, string>();

/** Draws the picture for a path of the content network, or returns it from the cache. */
export function draw(path: string): string {
  const known = drawn.get(path);
  if (known) return known;
  const name = MEANINGS.find(([sign]) => sign.test(path))?.[1] ?? basename(path);
  const icon = iconFor(name);
  const kind = KINDS.find(([sign]) => sign.test(path))?.[1] ?? thing;
  const picture = kind(shapeOf(icon), [...wordsOf(name), ...wordsOf(icon)]);
  drawn.set(path, picture);
  return picture;
}
