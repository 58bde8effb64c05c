// Who lives in this world before anybody signs in, and what newcomers without a name are called.

export const PEOPLE = [
  { name: 'Ragna the Bold', level: 24, picture: 'viking_helmet' },
  { name: 'Old Tove', level: 26, picture: 'hood' },
  { name: 'Ketil Half-Hand', level: 28, picture: 'dwarf_face' },
  { name: 'Ylva', level: 30, picture: 'brutal_helm' },
  { name: 'Sigrun Ashborn', level: 17, picture: 'woman_elf_face' },
  { name: 'Halvard Two-Axes', level: 12, picture: 'barbarian' },
  { name: 'Brother Odd', level: 9, picture: 'monk_face' },
  { name: 'Gudrid Far-Sail', level: 35, picture: 'pirate_captain' },
  { name: 'Little Bjarke', level: 3, picture: 'bear_head' },
  { name: 'Thora of the Mire', level: 21, picture: 'witch_face' },
  { name: 'Eyvind Crowfeeder', level: 41, picture: 'raven' },
  { name: 'Asmund the Late', level: 6, picture: 'visored_helm' },
];

export const NEWCOMERS = ['Aslak', 'Dagny', 'Einar', 'Frida', 'Gorm', 'Hild', 'Ivar', 'Jorunn', 'Liv', 'Runa'];
