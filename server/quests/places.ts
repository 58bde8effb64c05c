// The places of the game and their quests.
import { PICTURES } from '../hosts/addresses';
import type { ItemId } from '../world/items';

export interface Place {
  id: number;
  name: string;
  /** File name of its picture, without the folder. */
  picture: string;
  /** Player level that unlocks the place, and the message for players below it. */
  level: number;
  warning: string;
  /** Coins and experience for each point of Energy. */
  coins: number;
  xp: number;
  /** Number of times that a quest has to be done for each star. */
  times: number;
  quests: Quest[];
}

export interface Quest {
  id: number;
  name: string;
  energy: number;
  story: string;
  /** Items that the player must own. The quest doesn't use them up. */
  needs?: Partial<Record<ItemId, number>>;
  /** Player level that unlocks the quest, if it is higher than that of the place. */
  level?: number;
  kills?: number;
  /** Item that the player finds every few times. */
  finds?: ItemId;
}

type Extras = Pick<Quest, 'needs' | 'level' | 'kills' | 'finds'>;
type NewQuest = Omit<Quest, 'id'>;

const quest = (name: string, energy: number, story: string, extras?: Extras): NewQuest => ({
  name,
  energy,
  story,
  ...extras,
});

/** Places in the order in which they are unlocked. */
export const PLACES: Place[] = [
  {
    name: 'Home Fjord',
    picture: 'fjord',
    level: 1,
    warning: 'You can always go home.',
    coins: 15,
    xp: 1,
    times: 3,
    quests: [
      quest('Mend the Nets', 2, 'More net than hole again.'),
      quest('Count the Sheep Twice', 2, 'Two different numbers. Both written down.'),
      quest('Chase Off the Seal', 3, 'It left, but on its own terms.', { needs: { net: 1 } }),
      quest('Find Out Who Took the Goat', 3, 'The goat took itself.', { finds: 'goat' }),
      quest("Tow Grandfather's Boat", 4, 'He steered. Loudly.', { needs: { rope: 1 } }),
      quest('Win the Stone-Lifting, Barely', 5, 'Old Tove came second. She is ninety.', { level: 2 }),
    ],
  },
  {
    name: 'Frost Bay',
    picture: 'fishing_boat',
    level: 2,
    warning: 'The ferryman looks at your boots and shakes his head.',
    coins: 25,
    xp: 1,
    times: 4,
    quests: [
      quest('Dig Out the Watchman', 3, 'He saw nothing. He is sure of it.'),
      quest('Break the Ice Gate', 5, 'It broke first.', { needs: { axe: 1, shield: 1 } }),
      quest('Hunt the Grey Wolves', 5, 'They tell it differently.', { needs: { bow: 1 }, kills: 2, finds: 'cloak' }),
      quest('Fish Through the Ice', 3, 'One fish, and a very cold look from it.', { needs: { net: 1 } }),
      quest('Ferry the Silent Widow', 4, 'She tipped well and said nothing.'),
      quest('Sell Snow to Southerners', 6, 'They asked for a receipt. It melted.', { level: 4 }),
    ],
  },
  {
    name: 'Iron Wood',
    picture: 'forest',
    level: 4,
    warning: 'The path closes behind you. In front of you, too.',
    coins: 40,
    xp: 1.2,
    times: 4,
    quests: [
      quest('Follow the Wrong Tracks', 4, 'They were your own.', { needs: { boots: 1 } }),
      quest("Free the Woodcutter's Foot", 5, 'He wanted the shoe back, too.', { needs: { rope: 2 } }),
      quest('Outstare the Bear', 6, 'It blinked. You both felt something.', { needs: { cloak: 1 } }),
      quest('Burn the Witch Knots', 6, 'The smoke spelled your name wrong.', { finds: 'feather' }),
      quest('Fell the Tree That Hums', 7, 'It finished the verse first.', { needs: { axe: 2 } }),
      quest('Rob the Troll While He Bathes', 8, 'Once a century. Good timing.', { level: 6, kills: 1 }),
    ],
  },
  {
    name: "Widow's Pass",
    picture: 'mountain_road',
    level: 7,
    warning: 'The snow up there eats people. It has eaten better ones.',
    coins: 55,
    xp: 1.3,
    times: 5,
    quests: [
      quest('Pay the Toll in Stories', 6, 'The one with the goat did it.'),
      quest('Light the High Beacons', 7, 'Somebody lit one back. Nobody lives there.', { needs: { lantern: 1 } }),
      quest('Bring the Hermit a Goat', 7, 'He named it after you.', { needs: { goat: 1 } }),
      quest('Fight the Toll-Takers', 9, 'They had no change.', { needs: { spear: 1 }, kills: 4, finds: 'ring' }),
      quest('Sleep Beside the Avalanche', 8, 'One of you snored.'),
      quest('Carry the Bride Across', 10, 'She carried you the last mile.', { level: 9 }),
    ],
  },
  {
    name: 'The Drowned Market',
    picture: 'ship_wreck',
    level: 11,
    warning: 'They trade with anyone at low tide. It is not low tide.',
    coins: 80,
    xp: 1.4,
    times: 5,
    quests: [
      quest('Haggle with the Dead', 9, 'They have time. You paid full price.', { needs: { ring: 1 } }),
      quest('Dive for the Church Bell', 10, 'It rang noon. It was evening.', { needs: { rope: 3 } }),
      quest('Guard the Amber Scales', 10, 'Only one thumb was found on them.', { finds: 'amber' }),
      quest('Drain the Mead Cellar', 11, 'Nobody asked where it went.', { needs: { horn: 1 } }),
      quest('Sink the Tax Collector', 12, 'He floats. He took notes.', { needs: { spear: 2 }, kills: 1 }),
      quest('Return the Wrong Change', 13, 'The clerk wept salt water, as they do.', { level: 13 }),
    ],
  },
  {
    name: "Hel's Doorstep",
    picture: 'dungeon_gate',
    level: 15,
    warning: 'You will get there in time. Everybody does.',
    coins: 120,
    xp: 1.5,
    times: 6,
    quests: [
      quest('Knock Politely', 12, 'Somebody swept the floor in a hurry.'),
      quest('Feed the Three-Legged Horse', 13, 'It likes amber. Also fingers.', { needs: { amber: 1 } }),
      quest('Ask for One Name Back', 14, 'She gave it. Say it to nobody.', { needs: { feather: 1 }, finds: 'rune' }),
      quest('Hold the Bridge Till Dawn', 15, 'There is no dawn here.', { needs: { shield: 3, cloak: 1 }, kills: 9 }),
      quest('Steal the Doormat', 15, 'It says WELCOME. It means it.'),
      quest('Leave Without Looking Round', 18, 'You heard the goat. You kept walking.', { level: 18 }),
    ],
  },
].map(({ quests, ...place }, index) => numbered(index + 1, place, quests));

export const pictureOf = ({ picture }: Place): string => `${PICTURES}places/${picture}.png`;

function numbered(id: number, place: Omit<Place, 'id' | 'quests'>, quests: NewQuest[]): Place {
  return { ...place, id, quests: quests.map((entry, index) => ({ ...entry, id: id * 100 + index + 1 })) };
}
