import type { RulesAnswer } from '../../src/game/minigames/answers';
import type { DoorOpened, DoorsAnswer } from '../../src/game/minigames/calendar/answers';
import { answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { countActions } from '../world/actions';
import { createPeriodStore, now, SEASON, secondsLeftIn } from '../world/clock';
import { armRecord, ITEMS, type ItemId, itemRecord } from '../world/items';
import type { Player } from '../world/player';
import { count, createGame, GAME_OVER, give, isRunning, recordOf } from './game';

/** Rewards behind the doors, in their order. */
const DOORS = [
  { find: 'A Horn', cash: 240, xp: 2 },
  { find: 'Another Door', cash: 80, xp: 1 },
  { find: 'Half a Herring', cash: 120, xp: 1 },
  { find: 'The Neighbour', cash: 160, xp: 2 },
  { find: 'A Draught', cash: 60, xp: 1 },
  { find: "Somebody's Savings", cash: 400, xp: 2 },
  { find: 'A Very Small Goat', cash: 200, xp: 2 },
  { find: 'The Missing Oar', cash: 180, xp: 1 },
  { find: 'The Way Out', cash: 300, xp: 3 },
];
const COLUMNS = 3;

/** Reward for opening all doors, with the item of each round. */
const BONUS = { cash: 1500, xp: 10 };
const TREASURES: ItemId[] = ['feather', 'amber'];

const picture = `${PICTURES}moons/drakkar.png`;

export const CALENDAR = createGame({
  type: 'calendar',
  name: 'Nine Doors',
  place: 1,
  period: SEASON,
  unit: 'Key',
  stock: 4,
  tiers: [
    { count: 1, cost: 3 },
    { count: 5, cost: 12 },
  ],
  friends: 3,
  banner: { kind: 'treasure', image: 'gold_key' },
  record: () => ({ background_img: picture, targets_label: 'doors' }),
  entry(player) {
    const { open } = doors(player);
    const { kind: type, name } = ITEMS[treasureOf(player)];
    return {
      list_view: picture,
      rewards: { points: BONUS, items: [{ type, name }] },
      status: { targets_left: DOORS.length - open.size, total_targets: DOORS.length, targets_title: 'Doors' },
      in_progress: hasRoundLeft(player) ? undefined : "You've opened all the doors. A new calendar is coming soon!",
      rate: Math.floor((open.size / DOORS.length) * 100),
      rate_text: `${open.size} of ${DOORS.length} doors open`,
      locked: !hasRoundLeft(player),
    };
  },
  rules,
  /** Closes the doors of a finished calendar again if the player has a round left. */
  opened(player) {
    if (isOver(player) && hasRoundLeft(player)) doors(player).open.clear();
  },
});

const doors = createPeriodStore(CALENDAR.period, (_player: Player) => ({ open: new Set<number>(), completed: 0 }));

const isOver = (player: Player): boolean => doors(player).open.size === DOORS.length;
const hasRoundLeft = (player: Player): boolean => !isOver(player) || doors(player).completed < TREASURES.length;
/** Returns the item for this round, or that of the last round when all are played. */
const treasureOf = (player: Player): ItemId =>
  TREASURES[Math.min(doors(player).completed, TREASURES.length - 1)] as ItemId;

function doorsFor(player: Player, id: string): DoorsAnswer {
  if (!isRunning(CALENDAR, id)) return { msg: GAME_OVER };
  const { open } = doors(player);
  return {
    doors: DOORS.map((_, place) => ({
      door: place + 1,
      row: Math.floor(place / COLUMNS) + 1,
      open: open.has(place + 1),
    })),
    even_color: 'ffe2a6',
    even_border: '1a100a',
    odd_color: 'ffe2a6',
    odd_border: '1a100a',
    door_imgs: [],
    targets_left: DOORS.length - open.size,
    total_targets: DOORS.length,
    bg_src: picture,
    start_ts: now() + secondsLeftIn(CALENDAR.period) - CALENDAR.period,
    end_ts: now() + secondsLeftIn(CALENDAR.period),
    game_timer: recordOf(player, CALENDAR).game_timer,
  };
}

function openDoor(player: Player, id: string, number: number): DoorOpened {
  const refuse = (message: string): DoorOpened => ({ response: { txn: false, message } });
  const door = DOORS[number - 1];
  const { open } = doors(player);
  if (!isRunning(CALENDAR, id)) return refuse(GAME_OVER);
  if (!door || open.has(number)) return refuse('This door is already open.');
  const { stock, feed } = CALENDAR.stateOf(player);
  if (!stock.spend(1))
    return { ...refuse('Purchase more keys, or wait for one.'), minigame: recordOf(player, CALENDAR) };
  open.add(number);
  feed.unshift(`Door ${number}: ${door.find}`);
  const { cash, xp } = door;
  give(player, { cash, xp });
  const clear_payout = isOver(player) ? clear(player) : [];
  return {
    minigame: recordOf(player, CALENDAR),
    response: {
      txn: true,
      message: `Behind Door ${number}: <b>${door.find}!</b>`,
      payout: { cash, xp },
      clear_payout,
      completed: doors(player).completed,
      max_plays: TREASURES.length,
    },
  };
}

function clear(player: Player) {
  const item = treasureOf(player);
  doors(player).completed += 1;
  give(player, { ...BONUS, item });
  countActions(player, { minigames: 1 });
  const { name, src } = itemRecord(item);
  return { ...BONUS, items: [{ simple_name: name, src }] };
}

function rules(player: Player): RulesAnswer {
  const { name, src, att, def } = armRecord(treasureOf(player));
  return {
    clear_payout: { items: [{ name, src, atk: att, def, ...BONUS }] },
    single_payout_title: true,
    single_payout: DOORS.map(({ cash, xp }) => ({ payout_percent: Math.round(100 / DOORS.length), cash, xp })),
    help: {
      intro: { title: 'Nine Doors', body: 'Open each door with a key and take what you find behind it.' },
      intro_2: { body: 'Open all nine doors to earn a bonus.' },
      clear_payout: {
        title: 'Clear Bonus',
        body: `The last door brings a bonus. You can play ${TREASURES.length} rounds.`,
      },
      single_payout: { title: 'Single Payouts', body: "There's a reward behind every door." },
      ammo: { title: 'Keys', body: `You start with ${count(CALENDAR.stock, 'key')} and get a new one every 3 hours.` },
      store: { title: 'Store', body: 'Buy more keys for Favor Points.' },
      friend_help: {
        title: 'Friends',
        body: `Ask your friends for help: up to ${count(CALENDAR.friends, 'friend')} can bring you a key.`,
      },
    },
  };
}

export const calendar = answers({
  'get_calendar_doors/:game': ({ player }, id) => doorsFor(player, id),
  'do_minigame_shoot_target/:game/:player/:door/:row': ({ player }, id, _player, door) =>
    openDoor(player, id, Number(door)),
});
