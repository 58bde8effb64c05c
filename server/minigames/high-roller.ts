import type { RulesAnswer } from '../../src/game/minigames/answers';
import type {
  CardAchievement,
  CardGame,
  HandAnswer,
  PlayingCard,
  ResetAnswer,
} from '../../src/game/minigames/high-roller/answers';
import { answers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { createStore } from '../world';
import { achievementPictureOf, addAchievements, earn } from '../world/achievements';
import { countActions } from '../world/actions';
import { createPeriodStore, DAY } from '../world/clock';
import { armRecord, ITEMS, type ItemId, itemRecord } from '../world/items';
import { pickRandom } from '../world/luck';
import type { Player } from '../world/player';
import { count, createGame, GAME_OVER, give, isRunning, recordOf } from './game';

/** Ranks from low to high. */
const RANKS = ['2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K', 'A'];
const DECK: PlayingCard[] = [1, 2, 3, 4].flatMap((suit) => RANKS.map((symbol) => ({ class: suit, symbol })));
const rankOf = ({ symbol }: PlayingCard): number => RANKS.indexOf(String(symbol));

/** Wagers in the order in which the client lists their payouts. */
const WAGERS = [4, 2, 1];
/** Reward of a won hand for each chip of the wager. */
const PAYOUT = { cash: 240, xp: 3 };
const WINS = 5;
/** Reward for winning the game. The items take turns. */
const BONUS = { cash: 1200, xp: 12 };
const BONUS_POINTS = 2;
const TREASURES: ItemId[] = ['ring', 'cloak', 'amber'];

export const HIGH_ROLLER = createGame({
  type: 'high_roller',
  name: 'High Roller',
  place: 2,
  period: 3 * DAY,
  unit: 'Chip',
  stock: 7,
  tiers: [
    { count: 2, cost: 3 },
    { count: 8, cost: 10 },
  ],
  friends: 3,
  banner: { kind: 'card', image: 'gold_card_ace_spades' },
  record: (player): Partial<CardGame> => {
    const { wins, hands } = table(player);
    return {
      // The client expects the plural here.
      shot_label: 'Chips',
      active: wins < WINS,
      first_game: hands === 0,
      total_targets: WINS,
      targets_left: WINS - wins,
      achievement: achievementOf(player),
    };
  },
  entry(player) {
    const { wins } = table(player);
    const { kind: type, name } = ITEMS[treasureOf(player)];
    return {
      list_view: `${PICTURES}banners/gold_card_ace_spades.png`,
      rewards: { points: { ...BONUS, fp: BONUS_POINTS }, items: [{ type, name }] },
      status: { targets_left: WINS - wins, total_targets: WINS, targets_title: 'Wins' },
      rate: Math.floor((wins / WINS) * 100),
      rate_text: `${wins} of ${WINS} hands won`,
    };
  },
  rules,
});

/** `hand` is set from the dealer's card until the player's call. */
interface Table {
  wins: number;
  hands: number;
  finished: number;
  hand?: { dealer: PlayingCard; wager: number };
}
const table = createPeriodStore(HIGH_ROLLER.period, (_player: Player): Table => ({ wins: 0, hands: 0, finished: 0 }));
const treasureOf = (player: Player): ItemId => TREASURES[table(player).finished % TREASURES.length] as ItemId;

const refuse = (err: string, msg: string): HandAnswer => ({ txn: false, msg: { err, msg } });

export const highRoller = answers({
  'deal_card/': ({ player, text }) => {
    if (!isRunning(HIGH_ROLLER, text('game'))) return refuse('out_of_time', GAME_OVER);
    if (table(player).wins >= WINS) return refuse('finished', "You've already won this game.");
    const call = text('bet_type');
    return call ? play(player, call) : deal(player, Number(text('wager')));
  },
  'reset_minigame/': ({ player, text }): ResetAnswer => {
    const isOver = table(player).wins >= WINS || !isRunning(HIGH_ROLLER, text('minigame_id'));
    if (!isOver) return { msg: "This game isn't over yet." };
    if (table(player).wins >= WINS) Object.assign(table(player), { wins: 0, hand: undefined });
    const minigame = recordOf(player, HIGH_ROLLER);
    return { minigame, status: {}, game_timer: minigame.game_timer };
  },
});

function deal(player: Player, wager: number): HandAnswer {
  if (!WAGERS.includes(wager)) return refuse('wager', 'Wager one, two or four chips.');
  const refusal = refuseWithoutChips(player, wager);
  if (refusal) return refusal;
  // Players who leave in the middle of a hand come back to the same card and wager.
  const { hand = { dealer: pickRandom(DECK) as PlayingCard, wager } } = table(player);
  if (hand.wager !== wager) {
    return refuse('wager', `Finish your last hand first: wager ${count(hand.wager, 'chip')} again.`);
  }
  table(player).hand = hand;
  const { game_timer } = recordOf(player, HIGH_ROLLER);
  return { txn: true, cards: { dealer: hand.dealer }, achievement: achievementOf(player), game_timer };
}

function play(player: Player, call: string): HandAnswer {
  const { hand } = table(player);
  if (!hand || !['higher', 'lower'].includes(call)) return refuse('call', "Wait for the dealer's card first.");
  const { dealer, wager } = hand;
  const refusal = refuseWithoutChips(player, wager);
  if (refusal) return refusal;
  const card = pickRandom(DECK.filter((each) => each !== dealer)) as PlayingCard;
  const { stock, feed } = HIGH_ROLLER.stateOf(player);
  const difference = rankOf(card) - rankOf(dealer);
  const game_won = call === 'higher' ? difference > 0 : difference < 0;
  table(player).hand = undefined;
  table(player).hands += 1;
  if (difference) stock.spend(wager);
  const outcome = game_won ? 'Won' : difference ? 'Lost' : 'Draw';
  feed.unshift(`${outcome}: ${card.symbol} after ${dealer.symbol}, called ${call}`);
  const prize = { cash: PAYOUT.cash * wager, xp: PAYOUT.xp * wager };
  if (game_won) win(player, prize);
  const complete = table(player).wins >= WINS ? { response_message: finish(player) } : undefined;
  return {
    txn: true,
    cards: { dealer, player: card },
    process: { game_won },
    payout: game_won ? { response_array: prize } : undefined,
    complete,
    data: { chips: stock.value(), wins_earned: table(player).wins, wins_required: WINS },
  };
}

function refuseWithoutChips(player: Player, wager: number): HandAnswer | undefined {
  const chips = HIGH_ROLLER.stateOf(player).stock.value();
  if (chips >= wager) return undefined;
  if (!chips) return refuse('no_shots', "You're out of chips.");
  return refuse('not_enough_shots', `You only have ${count(chips, 'chip')}, but this hand costs ${wager}.`);
}

function finish(player: Player) {
  const item = treasureOf(player);
  const { name, src } = itemRecord(item);
  table(player).finished += 1;
  give(player, { ...BONUS, points: BONUS_POINTS, item });
  countActions(player, { minigames: 1 });
  return { ...BONUS, fps: BONUS_POINTS, items: [{ name, cdn_url: '', src }] };
}

// --- achievements

const GOALS = [
  { id: 941, wins: 3, name: 'Invited to Sit Down', picture: 'copper_card_ace_spades' },
  { id: 942, wins: 25, name: 'Watched by the Dealer', picture: 'card_king_spades' },
  { id: 943, wins: 100, name: 'Asked to Leave', picture: 'gold_crown' },
];
addAchievements({
  category: 'player',
  name: 'At the Card Table',
  achievements: GOALS.map(({ id, name, picture }) => ({ id, name, src: achievementPictureOf(picture), skl: 1 })),
});
const totalWins = createStore((_player: Player) => ({ wins: 0 }));

function win(player: Player, prize: typeof PAYOUT): void {
  table(player).wins += 1;
  totalWins(player).wins += 1;
  give(player, prize);
  const goal = GOALS.find(({ wins }) => wins === totalWins(player).wins);
  if (goal) earn(player, goal.id, `${goal.name}: Win ${goal.wins} hands.`);
}

/** Returns the player's next achievement. */
function achievementOf(player: Player): CardAchievement | undefined {
  const { wins } = totalWins(player);
  const goal = GOALS.find((each) => each.wins > wins);
  return (
    goal && {
      image: achievementPictureOf(goal.picture).slice(PICTURES.length),
      text: `Win ${goal.wins} hands`,
      completed: wins,
      count: goal.wins,
    }
  );
}

function rules(player: Player): RulesAnswer {
  const { name, src, att, def } = armRecord(treasureOf(player));
  return {
    clear_payout: { items: [{ name, src, atk: att, def, ...BONUS }] },
    single_payout_title: true,
    single_payout: WAGERS.map((wager) => [{ payout_percent: 100, cash: PAYOUT.cash * wager, xp: PAYOUT.xp * wager }]),
    help: {
      intro: {
        title: 'High Roller',
        body: 'The dealer shows a card. Will yours be higher or lower?',
      },
      intro_2: { body: 'An ace is the highest card, a 2 the lowest. If both cards are equal, you keep your chips.' },
      clear_payout: { title: 'Clear Bonus', body: `Your ${WINS}th win brings a bonus.` },
      single_payout: {
        title: 'Single Payouts',
        body: 'Every hand you win pays. The more chips you wager, the more you get.',
      },
      ammo: {
        title: 'Chips',
        body: `You start with ${count(HIGH_ROLLER.stock, 'chip')} and get a new one every 3 hours. You pay your wager whether you win or lose.`,
      },
      store: { title: 'Store', body: 'Buy more chips for Favor Points.' },
      friend_help: {
        title: 'Friends',
        body: `Ask your friends for help: up to ${count(HIGH_ROLLER.friends, 'friend')} can lend you a chip.`,
      },
    },
  };
}
