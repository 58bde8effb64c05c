import type { ItemId } from './items';

// Neighbours, whom the server plays, their guilds, and default names for new players.

export interface Neighbour {
  name: string;
  level: number;
  picture: string;
  items: ItemId[];
}

export const NEIGHBOURS: Neighbour[] = [
  { name: 'Ragna the Bold', level: 24, picture: 'viking_helmet', items: ['axe', 'shield', 'cloak', 'maiden'] },
  { name: 'Old Tove', level: 26, picture: 'hood', items: ['lantern', 'net', 'cloak'] },
  { name: 'Ketil Half-Hand', level: 28, picture: 'dwarf_face', items: ['axe', 'spear', 'shield', 'berserk'] },
  { name: 'Ylva', level: 18, picture: 'brutal_helm', items: ['bow', 'spear', 'boots', 'maiden'] },
  { name: 'Sigrun Ashborn', level: 4, picture: 'woman_elf_face', items: ['bow', 'boots', 'cousin'] },
  { name: 'Halvard Two-Axes', level: 12, picture: 'barbarian', items: ['axe', 'horn', 'cousin'] },
  { name: 'Brother Odd', level: 2, picture: 'monk_face', items: ['horn'] },
  { name: 'Gudrid Far-Sail', level: 26, picture: 'pirate_captain', items: ['bow', 'rope', 'spear', 'archer'] },
  { name: 'Little Bjarke', level: 3, picture: 'bear_head', items: ['knife'] },
  { name: 'Thora of the Mire', level: 7, picture: 'witch_face', items: ['feather', 'lantern', 'cloak'] },
  { name: 'Eyvind Crowfeeder', level: 41, picture: 'raven', items: ['feather', 'spear', 'rune', 'berserk'] },
  { name: 'Asmund the Late', level: 6, picture: 'visored_helm', items: ['shield', 'boots'] },
];

/** The first member is the leader. Two neighbours have no guild, so that players can recruit them. */
export const FIRST_GUILDS = [
  { name: 'Crowfeeders', tag: 'CROW', flag: 'ember_raven', members: ['Gudrid Far-Sail', 'Eyvind Crowfeeder'] },
  { name: 'The Grey Pack', tag: 'GREY', flag: 'steel_wolf_head', members: ['Ylva', 'Thora of the Mire'] },
  { name: 'Sons of the Sow', tag: 'HOG', flag: 'gold_boar', members: ['Halvard Two-Axes', 'Brother Odd'] },
  { name: 'Five Chairs, One Fire', tag: 'FIVE', flag: 'moss_campfire', members: ['Old Tove', 'Sigrun Ashborn'] },
  { name: 'Shieldwall of One', tag: 'WALL', flag: 'frost_viking_shield', members: ['Ragna the Bold'] },
  { name: 'The Left Hands', tag: 'LEFT', flag: 'violet_fist', members: ['Ketil Half-Hand'] },
];

export const DEFAULT_NAMES = ['Aslak', 'Dagny', 'Einar', 'Frida', 'Gorm', 'Hild', 'Ivar', 'Jorunn', 'Liv', 'Runa'];
