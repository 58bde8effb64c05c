import type { RoyaleAnswer } from '../../src/game/battle-royale/answers';
import { answers, extendAnswers } from '../answers';
import type { World } from '../world';
import { DAY, secondsLeftIn } from '../world/clock';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';
import { INFO } from './info';
import { ENTRY_FEE, FAVOR_POINT_REWARDS, lastMatch, lastPaidMatch, lobbyFor, PLACES, seatOf } from './lobby';
import { lobbyData } from './lobby-data';
import { PRICES } from './match';
import { PURCHASE_PRICES, purchase } from './purchases';
import { experienceFor, payOut, rankedRewards, STAMINA_OPTIONS } from './rewards';
import { sign } from './signed-requests';

export { connectToMatch } from './connection';

const paths = answers({
  'load_battle_royale/': ({ world, player, text }) => enter(world, player, text('access_token')),

  'join_battle_royale_lobby/:amount': ({ world, player }, amount) => {
    const refusal = join(world, player, Number(amount));
    return refusal === undefined ? lobbyData(world, player) : { result: false, msg: refusal };
  },

  'battle_royale_lobby_poll/:lobby': ({ world, player }, id) => {
    const lobby = lobbyFor(world, player);
    if (lobby.id === id) return { curr_lobby_size: lobby.size, max_lobby_size: PLACES, game_started: false };
    if (seatOf(world, player)?.lobby.id !== id) return {};
    return { curr_lobby_size: PLACES, max_lobby_size: PLACES, game_started: true };
  },

  'get_event_info/:tab': (_request, tab) => INFO[tab] ?? {},

  'get_battle_royale_lobby_leaderboard/': ({ world, player }) => {
    // Show the player's own match, even if another one has begun since.
    const match = seatOf(world, player)?.match ?? lastMatch(world);
    const placed = (match?.fighters ?? []).filter(({ place }) => place > 0);
    const rows = placed.map(({ place, player, kills, survivedSeconds }) => [
      place,
      {
        name: player?.name ?? '',
        kills: kills.length,
        time: `${Math.floor(survivedSeconds / 60)}:${`${survivedSeconds % 60}`.padStart(2, '0')}`,
      },
    ]);
    return { players: Object.fromEntries(rows) };
  },

  'get_battle_royale_lobby_rewards/': ({ world }) => {
    const match = lastPaidMatch(world);
    match?.advance();
    const places = match ? FAVOR_POINT_REWARDS.map((_, i) => i + 1) : [];
    const isDecided = (place: number) => match?.fighters.some((fighter) => fighter.place === place);
    return {
      rewards: Object.fromEntries(places.map((place) => [place, isDecided(place) ? rankedRewards(place) : null])),
    };
  },

  'buy_medkit/:game': ({ world, player }, game) => purchase(world, player, 'medkit', game),
  'buy_vitality_boost/:game': ({ world, player }, game) => purchase(world, player, 'vitality', game),
  'buy_repair/:game/:item': ({ world, player }, game, item) => purchase(world, player, 'repair', game, item),

  'payout_game_over_rewards/:game': ({ world, player }, game) => {
    const seat = seatOf(world, player);
    return seat?.match.id === game && seat.fighter.place ? payOut(seat) : {};
  },

  'leave_game/:game': ({ world, player }, game) => {
    const seat = seatOf(world, player);
    return seat?.match.id === game ? { left_game_completely: seat.fighter.hasLeft } : {};
  },
});

function enter(world: World, player: Player, device: string): RoyaleAnswer {
  const seat = seatOf(world, player);
  // Show the result again even if it has been paid: the answer with it may have got lost.
  const isDue = seat?.fighter.place && (!seat.isShown || seat.devices.has(device));
  const result = isDue ? { payout_result: { show_modal: true, ...payOut(seat) } } : {};
  if (!seat || seat.fighter.hasLeft || seat.match.isOver) {
    if (seat) seat.isShown = true;
    seat?.devices.delete(device);
    return { lobby_view_data: lobbyData(world, player), ...result };
  }
  seat.devices.add(device);
  const { lobby } = seat;
  return {
    game_view_data: {
      sr: sign(world, seat),
      cost_values: {
        medkit_buy: 1,
        vitality_buy: 1,
        medkit: PURCHASE_PRICES.medkit,
        vitality: PURCHASE_PRICES.vitality,
        repair: PURCHASE_PRICES.repair,
        runaway: PRICES.runaway,
      },
      xp_payouts: lobby.isFree && experienceFor(lobby.joined.get(player) ?? 0),
    },
    ...result,
  };
}

/** Lets the player join the lobby. Returns the reason if that isn't possible. Joining twice costs nothing. */
function join(world: World, player: Player, amount: number): string | undefined {
  const lobby = lobbyFor(world, player);
  if (lobby.joined.has(player)) return undefined;
  const seat = seatOf(world, player);
  if (seat && !seat.match.isOver && !seat.fighter.hasLeft) return "You're already in a match.";
  if (lobby.isFree) {
    if (!STAMINA_OPTIONS.includes(amount)) return 'Choose one of the offered amounts of Stamina.';
    if (!player.stamina.spend(amount)) return "You don't have enough Stamina.";
  } else {
    const { txn, msg } = payFavorPoints(player, ENTRY_FEE);
    if (!txn) return msg;
  }
  lobby.join(player, amount);
  return undefined;
}

const atHome = extendAnswers({
  'get_carousel_data/': () => ({
    promo: [{ class_id: 'home_battle_royale_banner', order: 6 }],
    battle_royale: { time: secondsLeftIn(DAY), show_timer: true },
  }),
});

export const battleRoyale = [paths, atHome].flat();
