// Any name gives a picture. The words of the file name choose its icon, "battle_axe.png",
// and the folder says what is drawn:
//
//   people/pirate_captain.png     a face in bone before a glow
//   avatars/dwarf_face.png         the same on a dark round ground, to be laid over another picture
//   borders/ember_ring.png        a frame for a face
//   flags/raven.png               a guild's flag, 200 x 244; flags/fallen_raven.png is the same one, torn
//   places/barn.png               a building at night; on a card, in a slot or as a whole row
//   bosses/sea_serpent.png        a giant behind a tiny ship; bosses/dead_sea_serpent.png is the same land at dawn
//   moons/drakkar.png             on calm water before a huge moon, 320 x 400
//   hunts/raven.png               in a ring of aim, on a branch before that moon
//   grounds/                      what lies behind a whole screen or its head: the names are in KINDS
//   seasons/drakkar.png           wide, under northern lights
//   banners/sea_dragon.png        wide, with room for a title
//   backgrounds/longhouse.png     as tall as a phone; what is written on it stays readable
//   anything else                 a thing cast in metal
//
// A colour among the words (gold, steel, copper, bone, frost, moss, ember, violet) wins over the usual one:
// "violet_chest.png". That of a flag is its cloth's.
import { basename } from 'node:path';
import { flag } from './flags';
import { arena, branch, calendar, chart, hunt, island } from './games';
import { camp, dusk, lights } from './grounds';
import { iconFor, shapeOf, wordsOf } from './icons';
import { background, banner, boss, deadBoss, place, season } from './scenes';
import { avatar, border, face, thing } from './things';

type Draw = (shape: string, words: string[]) => string;

/** The first that fits the path. Many old names have no folder that tells. */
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

/** Names that don't tell what they show. */
const MEANINGS: [RegExp, string][] = [
  [/(leaderboard|rank_ribbon)_1/, 'gold_laurels'],
  [/(leaderboard|rank_ribbon)_2/, 'steel_laurels'],
  [/(leaderboard|rank_ribbon)_3/, 'copper_laurels'],
  [/leaderboard_you/, 'gold_viking_head'],
  [/minigame_card_title/, 'gold_card_ace_spades'],
];

const drawn = new Map<string, string>();

/** `path` starts anywhere in the content network. */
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
