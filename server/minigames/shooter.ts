import type { RulesAnswer } from '../../src/game/minigames/answers';
import type { PayoutList, ShooterGame, ShotAnswer } from '../../src/game/minigames/shooter/answers';
import { answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { countActions } from '../world/actions';
import { createPeriodStore, WEEK } from '../world/clock';
import { armRecord, ITEMS, type ItemId } from '../world/items';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { count, createGame, GAME_OVER, give, isRunning, type Prize, recordOf } from './game';

/** Targets and their rewards, in the order in which they appear. */
const CROWS: (Prize & { message: string })[] = [
  { message: 'The first crow drops a purse.', cash: 300, xp: 2 },
  { message: 'The second crow had swallowed a ring, and your dinner.', cash: 180, xp: 3 },
  { message: 'The third crow insists that it was only watching.', cash: 240, xp: 2 },
  { message: 'The last crow drops everything it has!', cash: 420, xp: 4 },
];
/** Messages of missed shots. Every third shot misses. */
const MISSES = [
  'The crow looks at the arrow, then at you.',
  'You hit the moon. It was there first.',
  'Somebody behind the hill wants to know whose arrow this is.',
];

const BONUS = { cash: 1200, xp: 8, points: 2 };
const TREASURE: ItemId = 'rune';

/** Arrows at the start. The screen shows no more than these, but players can buy more. */
const QUIVER_SIZE = 4;

export const SHOOTER = createGame({
  type: 'shooter',
  name: 'Thirsty Crows',
  place: 3,
  period: WEEK,
  unit: 'Arrow',
  stock: QUIVER_SIZE,
  tiers: [
    { count: 1, cost: 3 },
    { count: 5, cost: 12 },
  ],
  friends: 3,
  banner: { kind: 'hunter', image: 'bone_raven' },
  record(player): Partial<ShooterGame> {
    const { hasStarted, hits } = progress(player);
    const shots = SHOOTER.stateOf(player).stock.value();
    return {
      background_img: `${PICTURES}grounds/branch.png`,
      location_name: 'The Black Branch',
      theme_name: 'Thirsty Crows',
      container_theme_name: 'hunter',
      active: hasStarted && !isOver(player),
      can_start: !hasStarted,
      first_game: !hasStarted,
      store_open: !isOver(player),
      shots_to_show: Math.min(shots, QUIVER_SIZE),
      max_shots_to_show: QUIVER_SIZE,
      shots_to_hide: Math.max(0, shots - QUIVER_SIZE),
      ammo_label: 'Arrows',
      ammo_label_upper: 'ARROWS',
      action_label: 'SHOOT',
      target_label_upper: 'THE CROW',
      targets_label: 'Crows',
      targets_left: CROWS.length - hits,
      total_targets: CROWS.length,
    };
  },
  entry(player) {
    const { hits } = progress(player);
    const { kind: type, name } = ITEMS[TREASURE];
    const { cash, xp, points: fp } = BONUS;
    return {
      list_view: `${PICTURES}hunts/raven.png`,
      rewards: { points: { cash, xp, fp }, items: [{ type, name }] },
      status: { targets_left: CROWS.length - hits, total_targets: CROWS.length, targets_title: 'Crows' },
      in_progress: isOver(player) ? "You've chased away all the crows. More are coming next week!" : undefined,
      locked: isOver(player),
    };
  },
  rules,
});

const progress = createPeriodStore(SHOOTER.period, (_player: Player) => ({ hasStarted: false, shots: 0, hits: 0 }));

const isOver = (player: Player): boolean => progress(player).hits === CROWS.length;

function start(player: Player, id: string): ShotAnswer {
  if (!isRunning(SHOOTER, id)) return { response: null, generic_response: refusal(GAME_OVER) };
  progress(player).hasStarted = true;
  const msg = 'Four crows have found your well. They are in no hurry.';
  return { minigame: recordOf(player, SHOOTER), response: null, generic_response: { txn: true, msg } };
}

function shoot(player: Player, id: string): ShotAnswer {
  const refuse = (message: string, buy_shots = false): ShotAnswer => ({
    minigame: isRunning(SHOOTER, id) ? recordOf(player, SHOOTER) : undefined,
    response: { txn: false, message, buy_shots },
  });
  if (!isRunning(SHOOTER, id)) return refuse(GAME_OVER);
  const state = progress(player);
  if (!state.hasStarted || isOver(player)) return refuse("There's nothing to shoot at.");
  const { stock, feed } = SHOOTER.stateOf(player);
  if (!stock.spend(1)) return refuse("You're out of arrows.", true);
  state.shots += 1;
  const crow = state.shots % 3 ? CROWS[state.hits] : undefined;
  if (!crow) {
    const message = MISSES[(state.shots / 3 - 1) % MISSES.length] as string;
    feed.unshift(`Missed: ${message}`);
    return { minigame: recordOf(player, SHOOTER), response: { txn: true, message, state: { missed_payout: true } } };
  }
  state.hits += 1;
  const { message, cash, xp } = crow;
  feed.unshift(`Hit: ${message}`);
  give(player, { cash, xp });
  const bonus = isOver(player) ? clear(player) : {};
  return {
    minigame: recordOf(player, SHOOTER),
    response: { txn: true, message, state: { won_payout: true }, payout: { cash, xp }, ...bonus },
  };
}

function clear(player: Player): ShotAnswer['response'] {
  give(player, { ...BONUS, item: TREASURE });
  countActions(player, { minigames: 1 });
  const { kind: type, name } = ITEMS[TREASURE];
  return { title: "You've won back your well!", clear_payout: { ...BONUS, items: [{ type, name }] } };
}

function rules(): RulesAnswer {
  const { name, src, att, def } = armRecord(TREASURE);
  return {
    clear_payout: { items: [{ name, src, atk: att, def, ...BONUS }] },
    single_payout_title: true,
    single_payout: CROWS.map(({ cash, xp }) => ({ payout_percent: Math.round(100 / CROWS.length), cash, xp })),
    help: {
      intro: {
        title: 'Thirsty Crows',
        body: 'Four crows are drinking from your well. Chase them away with your arrows!',
      },
      intro_2: { body: 'Two of three arrows hit.' },
      clear_payout: { title: 'Clear Bonus', body: 'Hit the last crow to earn a bonus.' },
      single_payout: { title: 'Single Payouts', body: 'Every crow that you hit drops a reward.' },
      ammo: {
        title: 'Arrows',
        body: `You start with ${count(QUIVER_SIZE, 'arrow')} and get a new one every 3 hours.`,
      },
      store: { title: 'Store', body: 'Buy more arrows for Favor Points.' },
      friend_help: {
        title: 'Friends',
        body: `Ask your friends for help: up to ${count(SHOOTER.friends, 'friend')} can bring you an arrow.`,
      },
    },
  };
}

function payouts(): PayoutList {
  const { single_payout_title, single_payout } = rules();
  const { kind: type, name } = ITEMS[TREASURE];
  return {
    clear_payout_title: true,
    clear_payout: [{ ...BONUS, items: [{ type, name }] }],
    single_payout_title,
    single_payout: single_payout as PayoutList['single_payout'],
  };
}

export const shooter = answers({
  'do_minigame_start/:game/:player': ({ player }, id) => start(player, id),
  'do_minigame_shoot/:game/:player': ({ player }, id) => shoot(player, id),
  'do_minigame_howtoplay/:game': () => {
    const { intro_2: intro2, ...help } = rules().help ?? {};
    return { ...help, intro2 };
  },
  'do_minigame_payoutlist_shooter/:game': payouts,
});
