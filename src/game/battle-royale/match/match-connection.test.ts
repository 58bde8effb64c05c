import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { serveChat } from '../../../testing/chat';
import { startGame } from '../../../testing/game';
import { tap, text } from '../../../testing/player';
import { fails, type GameServer, held, idle, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { battleRoyale } from '../../application/navigation/screens';
import type { RoyaleAnswer } from '../answers';
import type { BattleRoyaleGameState, BattleRoyalePlayer } from './protocol';

const match = (sr: string): RoyaleAnswer => ({
  game_view_data: { sr, cost_values: { medkit_buy: 1, medkit: 1, vitality_buy: 1, vitality: 1, runaway: 20 } },
});
const LOBBY: RoyaleAnswer = { lobby_view_data: { is_active_lobby: true } };

const player = (more: Partial<BattleRoyalePlayer> = {}): BattleRoyalePlayer => ({
  ...{ id: '1me', gameId: 'isle', health: 80, maxHealth: 100, vitality: 50, maxVitality: 100 },
  ...{ medkitCount: 1, vitalityBoost: 1, medKitsPurchased: 0, medkitPurchaseCap: 3, vitalityCap: 3 },
  ...{ canPoisonPlayer: false, lootchestCount: 0, killedPlayerData: [], rivalList: [] },
  inventory: {
    ...{ weapons: [], armor: [], weaponCapacity: 2, armorCapacity: 2, currentWeapon: null, currentArmor: null },
    currentVehicle: { name: 'Boat', image: '', runDuration: 10 },
    evading: { state: 0, timeRemaining: 0 },
  },
  ...more,
});
const state = (more?: Partial<BattleRoyalePlayer>): BattleRoyaleGameState => ({
  player: player(more),
  fightList: {
    activePlayers: 3,
    totalPlayers: 12,
    targets: [{ id: '7you', health: 50, healthPercent: 50, isEvading: false, isPinata: false }],
    targetsNumHash: { '7you': 7 },
  },
  startTimeRemaining: 0,
});

let server: GameServer;
let chat: ReturnType<typeof serveChat>;
const sockets = () => chat.sockets.filter(({ address }) => address.endsWith('/royale'));
const socket = () => {
  const latest = sockets().at(-1);
  if (!latest) throw new Error('The match has no connection');
  return latest;
};
/** Returns the events that the server has received since the last call. */
const receivedEvents = () => socket().heard.splice(0);
const isConnecting = () => $('#br_start_timer_overlay:not(.hide)').text().includes('Connecting...');

/** Waits for the given number of seconds, and for the requests that they start. */
async function wait(seconds: number): Promise<void> {
  for (let i = 0; i < seconds; i++) {
    vi.advanceTimersByTime(1000);
    await idle();
  }
}

/** Connects the player, up to the event with their id. */
function welcome(): void {
  socket().says('connect');
  socket().says('mounted');
  socket().says('authUserResponse');
  socket().says('getGamePlayerResponse', { gameId: 'isle', id: '1me' });
}

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  chat = serveChat();
  const answers = { 'load_battle_royale/': match('first'), 'do_load_mobile_chat/': {}, 'refresh_user/': {} };
  server = await startGame({ device: chat.device, answers });
  battleRoyale().loadBattleRoyale();
  await idle();
  return () => {
    battleRoyale().cleanup();
    vi.useRealTimers();
  };
});

test('the client authenticates and requests the state once', () => {
  expect(isConnecting()).toBe(true);
  welcome();
  expect(receivedEvents()).toEqual([
    ['auth_user', 'first', 'first'],
    ['getGamePlayer', 'first', {}],
    ['getGameState', 'first', '1me'],
  ]);
  // Changes that arrive before the state are ignored.
  socket().says('gameStateDiff', { player: player({ health: 5 }) });
  expect(isConnecting()).toBe(true);
  socket().says('getGameStateResponse', state());
  expect(isConnecting()).toBe(false);
  expect(text('#br_body_count_stats')).toBe('3 / 12');
  socket().says('getGamePlayerResponse', { gameId: 'isle', id: '1me' });
  expect(receivedEvents()).toEqual([]);
});

test('a med kit is paid for once, and its payment renews the signed request', async () => {
  welcome();
  socket().says('getGameStateResponse', state());
  receivedEvents();
  const payment = held({ sr: 'second' });
  server.answers['buy_medkit/isle'] = payment;
  socket().says('medkitPurchaseInitResponse');
  socket().says('medkitPurchaseInitResponse');
  payment.release();
  await idle();
  expect(requestedPaths().filter((path) => path === 'buy_medkit/isle')).toHaveLength(1);
  expect(receivedEvents()).toEqual([['update_sr', 'second', 'second']]);

  // After a lost answer the next one can be bought.
  server.answers['buy_medkit/isle'] = fails(500);
  socket().says('medkitPurchaseInitResponse');
  await idle();
  server.answers['buy_medkit/isle'] = { txn: false, msg: 'The healer sleeps.' };
  socket().says('medkitPurchaseInitResponse');
  await idle();
  expect(text('body')).toContain('The healer sleeps.');
});

test('events of other matches are ignored', async () => {
  welcome();
  socket().says('getGameStateResponse', state());
  for (const event of ['gameError', 'gameOverResponse', 'kill_connection']) {
    socket().says(event, { gameId: 'other', message: 'Elsewhere' });
  }
  await idle();
  expect(text('#br_battle_log_message')).toBe('');
  socket().says('gameError', { gameId: 'isle', message: 'You dealt 9 damage' });
  expect(text('#br_battle_log_message')).toBe('You dealt 9 damage');
  // The server may send the same id as a number and as a text.
  socket().says('getGamePlayerResponse', { gameId: 7, id: '1me' });
  server.answers['payout_game_over_rewards/7'] = { player_stats: { rank: 3 } };
  socket().says('gameOverResponse', { gameId: '7' });
  await idle();
  expect(text('#inline_card_container')).toContain('You placed 3rd in this match!');
  expect(text('#inline_card_container')).toContain('Keep Watching');
  expect($('#br_match').length).toBe(1);
});

test('after a short interruption the match continues over a new connection', async () => {
  welcome();
  socket().says('getGameStateResponse', state());
  server.answers['load_battle_royale/'] = fails(500);
  socket().says('disconnect');
  expect(isConnecting()).toBe(true);
  await wait(4);
  expect([sockets().length, $('#inline_card_container, #alert_shade').length]).toEqual([1, 0]);
  server.answers['load_battle_royale/'] = match('second');
  await wait(4);
  expect(sockets().length).toBe(2);
  welcome();
  expect(receivedEvents()).toContainEqual(['getGameState', 'second', '1me']);
  socket().says('getGameStateResponse', state({ health: 70 }));
  expect(isConnecting()).toBe(false);
  await wait(20);
  expect(sockets().length).toBe(2);
});

test('a match that has ended during an interruption leads to the lobby', async () => {
  server.answers['load_battle_royale/'] = LOBBY;
  socket().says('connect_error');
  await wait(4);
  expect(OrrinMobile.getCurrentContext()).toBe('battle_royale_lobby_view');
});

test('the result stays open when the lobby appears, and the level-up follows it', async () => {
  welcome();
  socket().says('getGameStateResponse', state());
  const result = { player_stats: { rank: 3 }, user: { lvl: 60, alert: [{ skl_pts: 5 }] } };
  Object.assign(server.answers, { 'payout_game_over_rewards/isle': result, 'load_battle_royale/': LOBBY });
  socket().says('gameOverResponse', { gameId: 'isle' });
  await idle();
  socket().says('disconnect');
  await wait(4);
  expect(OrrinMobile.getCurrentContext()).toBe('battle_royale_lobby_view');
  expect(text('#inline_card_container')).toContain('You placed 3rd in this match!');
  await tap('#inline_card_container .ember');
  expect(text('#inline_card_container')).toContain('Level Up!');
});

test("the lobby doesn't repeat a result that the player has just read, but shows the next one", async () => {
  welcome();
  socket().says('getGameStateResponse', state({ health: 0 }));
  const result = { player_stats: { rank: 3 }, payout_result: { xp_payout: { result: true, xp_amount: 12 } } };
  server.answers['payout_game_over_rewards/isle'] = { ...result, user: { u_id: 1001 } };
  server.answers['load_battle_royale/'] = { ...LOBBY, payout_result: { show_modal: true, ...result } };
  socket().says('gameOverResponse', { gameId: 'isle' });
  await idle();
  expect(text('#inline_card_container')).toContain('You placed 3rd');
  await tap('#inline_card_container .alert-close');
  await battleRoyale().loadBattleRoyale();
  expect([OrrinMobile.getCurrentContext(), text('#inline_card_container')]).toEqual(['battle_royale_lobby_view', '']);
  await battleRoyale().loadBattleRoyale();
  expect(text('#inline_card_container')).toContain('You placed 3rd');
});

test('players who return to a running match keep its connection', async () => {
  welcome();
  socket().says('getGameStateResponse', state());
  await tap('#nav_home');
  receivedEvents();
  battleRoyale().loadBattleRoyale();
  await idle();
  expect([sockets().length, receivedEvents()]).toEqual([1, [['getGameState', 'first', '1me']]]);
});

test("the end of the session closes the match's connection, and the next player gets a new one", async () => {
  welcome();
  socket().says('getGameStateResponse', state());
  const { isClosed } = socket();
  OrrinMobile.resetUser();
  expect([isClosed, socket().isClosed]).toEqual([false, true]);
  server.answers['load_battle_royale/'] = match('theirs');
  battleRoyale().loadBattleRoyale();
  await idle();
  welcome();
  expect([sockets().length, receivedEvents()[0]]).toEqual([2, ['auth_user', 'theirs', 'theirs']]);
});

test("players who have left get to the home screen if the lobby can't be opened", async () => {
  welcome();
  socket().says('getGameStateResponse', state());
  Object.assign(server.answers, { 'leave_game/isle': { left_game_completely: true }, 'load_battle_royale/': {} });
  socket().says('kill_connection', { gameId: 'isle' });
  await idle();
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
});

test.each<[name: string, health: number, request: string, leaves: object, context: string]>([
  ['a living player', 80, 'disconnectSocket', { left_game_completely: '1' }, 'battle_royale_lobby_view'],
  ['a dead player', 0, 'leave_game', { left_game_completely: true }, 'battle_royale_lobby_view'],
  ['a player whose match is still running', 80, 'disconnectSocket', {}, 'home_view'],
  ['a player whose answer gets lost', 80, 'disconnectSocket', fails(500), 'home_view'],
])('%s can leave', async (_, health, request, leaves, context) => {
  welcome();
  socket().says('getGameStateResponse', state({ health }));
  receivedEvents();
  Object.assign(server.answers, { 'leave_game/isle': leaves, 'load_battle_royale/': LOBBY });
  await tap('.br-game-exit-button');
  await tap('#inline_card_container .ember');
  expect(receivedEvents()).toEqual([[request, 'first', {}]]);
  socket().says('kill_connection', { gameId: 'isle' });
  await idle();
  expect([OrrinMobile.getCurrentContext(), socket().isClosed]).toEqual([context, true]);
});

test("the device's back button asks before the player leaves", async () => {
  OrrinMobile.catchBackButton();
  await idle();
  expect(text('#inline_card_container')).toContain('Are you sure you want to leave the match?');
  OrrinMobile.catchBackButton();
  await idle();
  expect([$('#inline_card_container').length, $('#br_match').length]).toEqual([0, 1]);
});

test.each([
  ['the connection is lost', (): void => socket().says('disconnect'), 0],
  ["the server doesn't answer", () => {}, 5],
])('players can leave while %s', async (_, trouble, seconds) => {
  welcome();
  socket().says('getGameStateResponse', state());
  trouble();
  await tap('.br-game-exit-button');
  await tap('#inline_card_container .ember');
  await wait(seconds);
  expect([OrrinMobile.getCurrentContext(), socket().isClosed]).toEqual(['home_view', true]);
});

test('players who got home before the server confirmed that they have left stay there', async () => {
  welcome();
  socket().says('getGameStateResponse', state());
  const confirmation = held({ left_game_completely: true });
  Object.assign(server.answers, { 'leave_game/isle': confirmation, 'load_battle_royale/': LOBBY });
  const leave = () => {
    for (const button of ['.br-game-exit-button', '#inline_card_container .ember']) $(button).trigger('click');
  };
  leave();
  socket().says('kill_connection', { gameId: 'isle' });
  leave();
  vi.advanceTimersByTime(5000);
  await vi.waitFor(() => expect(OrrinMobile.getCurrentContext()).toBe('home_view'));
  confirmation.release();
  await idle();
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
});
