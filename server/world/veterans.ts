// Veterans are new players who start as if they had played for a hundred days, with full meters and long lists.
import { befriend, maxAlliesOf } from './allies';
import { armStrongest } from './arms';
import { beginWith, VETERAN } from './beginning';
import { DAY, now } from './clock';
import { createEvent } from './events';
import type { World } from './index';
import { ITEMS, type ItemId } from './items';
import { payIncome } from './money';
import { NEIGHBOURS, type Neighbour } from './people';
import type { Player } from './player';

const AGE = 100 * DAY;

export interface VeteranSetup {
  world: World;
  /** The veteran's allies, all of them neighbours. The clan is full. */
  allies: readonly Player[];
  /** Neighbours who aren't allies. */
  strangers: readonly Player[];
}

/**
 * Registers what a feature gives to veterans. It runs after all callbacks of `whenWelcomed`:
 *
 *   whenVeteran((player) => Object.assign(hoardOf(player), { coins: 1_234_567 }));
 */
export const [whenVeteran, tellOfVeteran] = createEvent<[Player, VeteranSetup]>();

const NAMES = ['Arnora', 'Bork', 'Dalla', 'Egil', 'Finna', 'Grim', 'Hallgerd', 'Ingolf', 'Jora', 'Kol', 'Steinvor'];
const BYNAMES = [
  'Flat-Nose',
  'the Unready',
  'Hay-Boots',
  'Thin-Hair',
  'of the Nine Unpaid Debts',
  'Sleeps-on-Watch',
  'Butter',
  'the Other',
  'Ox-Stumbler',
  'Deep-in-Thought',
];

/** Neighbours who join the world with its first veteran, so that a clan of a hundred can fill up. */
const SETTLERS = BYNAMES.flatMap((byname) => NAMES.map((name) => `${name} ${byname}`)).map((name, index): Neighbour => {
  const { picture = '', items = [] } = NEIGHBOURS[index % NEIGHBOURS.length] ?? {};
  return { name, picture, items, level: 20 + ((index * 7) % 90) };
});

/** Turns a new player into a veteran. */
export function makeVeteran(player: Player, world: World): void {
  if (world.neighbours.length < SETTLERS.length) world.addNeighbours(SETTLERS);
  Object.assign(player, { since: now() - AGE });
  Object.assign(player.energy, { max: 1250 });
  Object.assign(player.stamina, { max: 480 });
  Object.assign(player.health, { max: 2600 });
  for (const meter of [player.energy, player.stamina, player.health]) meter.refill();
  for (const [index, id] of (Object.keys(ITEMS) as ItemId[]).entries()) player.gainItem(id, 1 + (index % 3));
  armStrongest(player);

  const strangers = world.neighbours.filter((neighbour) => !player.allies.has(neighbour)).reverse();
  const allies = strangers.splice(0, maxAlliesOf(player) - player.allies.size);
  for (const ally of allies) befriend(player, ally);
  tellOfVeteran(player, { world, allies, strangers });

  // Discard the achievements and the income from this setup before the start values are set.
  player.alerts = [];
  payIncome(player);
  beginWith(player, { ...VETERAN, ...world.beginning });
}
