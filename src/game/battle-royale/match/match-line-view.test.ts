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
const lines = () => chat.lines.filter(({ address }) => address.endsWith('/royale'));
const line = () => {
  const latest = lines().at(-1);
  if (!latest) throw new Error('The match has no line');
  return latest;
};
/** What the server has heard since it was last asked. */
const heard = () => line().heard.splice(0);
const isConnecting = () => $('#br_start_timer_overlay:not(.hide)').text().includes('Connecting...');

/** Whole seconds, and what they lead to. */
async function wait(seconds: number): Promise<void> {
  for (let i = 0; i < seconds; i++) {
    vi.advanceTimersByTime(1000);
    await idle();
  }
}

/** Lets the player in, as far as the own name. */
function welcome(): void {
  line().says('connect');
  line().says('mounted');
  line().says('authUserResponse');
  line().says('getGamePlayerResponse', { gameId: 'isle', id: '1me' });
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

test('the client says who it is, and asks for the state once', () => {
  expect(isConnecting()).toBe(true);
  welcome();
  expect(heard()).toEqual([
    ['auth_user', 'first', 'first'],
    ['getGamePlayer', 'first', {}],
    ['getGameState', 'first', '1me'],
  ]);
  // Before the state there is nothing to change.
  line().says('gameStateDiff', { player: player({ health: 5 }) });
  expect(isConnecting()).toBe(true);
  line().says('getGameStateResponse', state());
  expect(isConnecting()).toBe(false);
  expect(text('#br_body_count_stats')).toBe('3 / 12');
  line().says('getGamePlayerResponse', { gameId: 'isle', id: '1me' });
  expect(heard()).toEqual([]);
});

test('a med kit is paid for once, and renews the signed request', async () => {
  welcome();
  line().says('getGameStateResponse', state());
  heard();
  const payment = held({ sr: 'second' });
  server.answers['buy_medkit/isle'] = payment;
  line().says('medkitPurchaseInitResponse');
  line().says('medkitPurchaseInitResponse');
  payment.release();
  await idle();
  expect(requestedPaths().filter((path) => path === 'buy_medkit/isle')).toHaveLength(1);
  expect(heard()).toEqual([['update_sr', 'second', 'second']]);

  // After a lost answer the next one can be bought.
  server.answers['buy_medkit/isle'] = fails(500);
  line().says('medkitPurchaseInitResponse');
  await idle();
  server.answers['buy_medkit/isle'] = { txn: false, msg: 'The healer sleeps.' };
  line().says('medkitPurchaseInitResponse');
  await idle();
  expect(text('body')).toContain('The healer sleeps.');
});

test('only the own match has a say in the log, in the result and in leaving', async () => {
  welcome();
  line().says('getGameStateResponse', state());
  for (const event of ['gameError', 'gameOverResponse', 'kill_connection']) {
    line().says(event, { gameId: 'other', message: 'Elsewhere' });
  }
  await idle();
  expect(text('#br_battle_log_message')).toBe('');
  line().says('gameError', { gameId: 'isle', message: 'You dealt 9 damage' });
  expect(text('#br_battle_log_message')).toBe('You dealt 9 damage');
  // The server may write the same match as a number and as a text.
  line().says('getGamePlayerResponse', { gameId: 7, id: '1me' });
  server.answers['payout_game_over_rewards/7'] = { player_stats: { rank: 3 } };
  line().says('gameOverResponse', { gameId: '7' });
  await idle();
  expect(text('#inline_card_container')).toContain('You placed 3rd in this match!');
  expect(text('#inline_card_container')).toContain('Keep Watching');
  expect($('#br_match').length).toBe(1);
});

test('after a short break the match goes on over a new line, with the whole state', async () => {
  welcome();
  line().says('getGameStateResponse', state());
  server.answers['load_battle_royale/'] = fails(500);
  line().says('disconnect');
  expect(isConnecting()).toBe(true);
  await wait(4);
  expect([lines().length, $('#inline_card_container, #alert_shade').length]).toEqual([1, 0]);
  server.answers['load_battle_royale/'] = match('second');
  await wait(4);
  expect(lines().length).toBe(2);
  welcome();
  expect(heard()).toContainEqual(['getGameState', 'second', '1me']);
  line().says('getGameStateResponse', state({ health: 70 }));
  expect(isConnecting()).toBe(false);
  await wait(20);
  expect(lines().length).toBe(2);
});

test('a match that has ended during a break leads to the lobby', async () => {
  server.answers['load_battle_royale/'] = LOBBY;
  line().says('connect_error');
  await wait(4);
  expect(OrrinMobile.getCurrentContext()).toBe('battle_royale_lobby_view');
});

test('the lobby leaves the player the result that they are reading, and the level that it has brought', async () => {
  welcome();
  line().says('getGameStateResponse', state());
  const result = { player_stats: { rank: 3 }, user: { lvl: 60, alert: [{ skl_pts: 5 }] } };
  Object.assign(server.answers, { 'payout_game_over_rewards/isle': result, 'load_battle_royale/': LOBBY });
  line().says('gameOverResponse', { gameId: 'isle' });
  await idle();
  line().says('disconnect');
  await wait(4);
  expect(OrrinMobile.getCurrentContext()).toBe('battle_royale_lobby_view');
  expect(text('#inline_card_container')).toContain('You placed 3rd in this match!');
  await tap('#inline_card_container .ember');
  expect(text('#inline_card_container')).toContain('Level Up!');
});

test('a result that the player has read in the match is not told again in the lobby, but the next one is', async () => {
  welcome();
  line().says('getGameStateResponse', state({ health: 0 }));
  const result = { player_stats: { rank: 3 }, payout_result: { xp_payout: { result: true, xp_amount: 12 } } };
  server.answers['payout_game_over_rewards/isle'] = { ...result, user: { u_id: 1001 } };
  server.answers['load_battle_royale/'] = { ...LOBBY, payout_result: { show_modal: true, ...result } };
  line().says('gameOverResponse', { gameId: 'isle' });
  await idle();
  expect(text('#inline_card_container')).toContain('You placed 3rd');
  await tap('#inline_card_container .alert-close');
  await battleRoyale().loadBattleRoyale();
  expect([OrrinMobile.getCurrentContext(), text('#inline_card_container')]).toEqual(['battle_royale_lobby_view', '']);
  await battleRoyale().loadBattleRoyale();
  expect(text('#inline_card_container')).toContain('You placed 3rd');
});

test('who comes back to a running match sees it again, over the same line', async () => {
  welcome();
  line().says('getGameStateResponse', state());
  await tap('#nav_home');
  heard();
  battleRoyale().loadBattleRoyale();
  await idle();
  expect([lines().length, heard()]).toEqual([1, [['getGameState', 'first', '1me']]]);
});

test('a match ends with the session, so it never acts for the next player', async () => {
  welcome();
  line().says('getGameStateResponse', state());
  const { isClosed } = line();
  OrrinMobile.resetUser();
  expect([isClosed, line().isClosed]).toEqual([false, true]);
  server.answers['load_battle_royale/'] = match('theirs');
  battleRoyale().loadBattleRoyale();
  await idle();
  welcome();
  expect([lines().length, heard()[0]]).toEqual([2, ['auth_user', 'theirs', 'theirs']]);
});

test('who has left, and can’t be led to the lobby, gets home', async () => {
  welcome();
  line().says('getGameStateResponse', state());
  Object.assign(server.answers, { 'leave_game/isle': { left_game_completely: true }, 'load_battle_royale/': {} });
  line().says('kill_connection', { gameId: 'isle' });
  await idle();
  expect(OrrinMobile.getCurrentContext()).toBe('home_view');
});

test.each<[name: string, health: number, said: string, leaves: object, context: string]>([
  ['the living', 80, 'disconnectSocket', { left_game_completely: '1' }, 'battle_royale_lobby_view'],
  ['the dead', 0, 'leave_game', { left_game_completely: true }, 'battle_royale_lobby_view'],
  ['who is still held back', 80, 'disconnectSocket', {}, 'home_view'],
  ['who gets no answer', 80, 'disconnectSocket', fails(500), 'home_view'],
])('%s can leave', async (_, health, said, leaves, context) => {
  welcome();
  line().says('getGameStateResponse', state({ health }));
  heard();
  Object.assign(server.answers, { 'leave_game/isle': leaves, 'load_battle_royale/': LOBBY });
  await tap('.br-game-exit-button');
  await tap('#inline_card_container .ember');
  expect(heard()).toEqual([[said, 'first', {}]]);
  line().says('kill_connection', { gameId: 'isle' });
  await idle();
  expect([OrrinMobile.getCurrentContext(), line().isClosed]).toEqual([context, true]);
});

test('the device’s back button asks before it leaves', async () => {
  OrrinMobile.catchBackButton();
  await idle();
  expect(text('#inline_card_container')).toContain('Are you sure you want to leave the match?');
  OrrinMobile.catchBackButton();
  await idle();
  expect([$('#inline_card_container').length, $('#br_match').length]).toEqual([0, 1]);
});

test.each([
  ['the line is down', (): void => line().says('disconnect'), 0],
  ['the server says nothing', () => {}, 5],
])('who wants to leave while %s gets home', async (_, trouble, seconds) => {
  welcome();
  line().says('getGameStateResponse', state());
  trouble();
  await tap('.br-game-exit-button');
  await tap('#inline_card_container .ember');
  await wait(seconds);
  expect([OrrinMobile.getCurrentContext(), line().isClosed]).toEqual(['home_view', true]);
});
