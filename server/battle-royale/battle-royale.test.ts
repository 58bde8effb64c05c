import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { connectSocket } from '../../src/platform/socket-client';
import type { LocalServer } from '../index';
import { type Ask, asOther, startWorld } from '../testing';
import type { Player } from '../world/player';

let server: LocalServer;
let ask: Ask;
let player: Player;

beforeEach(async () => {
  ({ server, ask, player } = await startWorld());
});

const later = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000);
const lobby = async () => (await ask('load_battle_royale/')).lobby_view_data;

/** Puts the player into a running match and connects them. */
async function startMatch() {
  await ask('join_battle_royale_lobby/2');
  later(32);
  const { sr } = (await ask('load_battle_royale/')).game_view_data;
  const connection = connect(sr);
  await expect.poll(() => connection.last('getGameStateResponse')).toBeDefined();
  return connection;
}

/** Connects to the match and answers the server's events as the client does. */
function connect(first: string) {
  let sr = first;
  const socket = connectSocket(`${server.url}/royale`);
  onTestFinished(() => socket.close());
  const heard: [event: string, said: never][] = [];
  const say = (event: string, payload: unknown = {}) => socket.emit(event, sr, payload);
  const hear = (event: string, answer = (_said: never) => {}) =>
    socket.on(event, (said: never) => {
      heard.push([event, said]);
      answer(said);
    });
  hear('mounted', () => say('auth_user', sr));
  hear('authUserResponse', () => say('getGamePlayer'));
  hear('updateSrResponse');
  hear('getGamePlayerResponse', ({ id }: { id: string }) => say('getGameState', id));
  for (const event of ['getGameStateResponse', 'gameStateDiff', 'gameError', 'gameOverResponse']) hear(event);
  for (const event of ['medkitPurchaseInitResponse', 'playerKilledResponse', 'kill_connection']) hear(event);
  hear('disconnect');
  return {
    heard,
    say,
    // biome-ignore lint/suspicious/noExplicitAny: each event says something else
    last: (event: string): any => heard.filter(([name]) => name === event).at(-1)?.[1],
    renew: (next: string) => {
      sr = next;
      say('update_sr', sr);
    },
  };
}

test('the lobby fills after the first player joins, takes the Stamina once, and opens the match', async () => {
  expect(await lobby()).toMatchObject({ joined_lobby: false, curr_lobby_size: 0, game_start_ts: false });
  expect(await ask('join_battle_royale_lobby/4')).toMatchObject({
    result: false,
    msg: 'Choose one of the offered amounts of Stamina.',
  });
  await ask('join_battle_royale_lobby/3');
  expect(await ask('join_battle_royale_lobby/3')).toMatchObject({ joined_lobby: true, stamina_join_cost: '3' });
  expect(player.stamina.value()).toBe(2);
  later(9);
  expect(await ask('battle_royale_lobby_poll/1')).toMatchObject({ curr_lobby_size: 5, game_started: false });
  later(23);
  expect(await ask('battle_royale_lobby_poll/1')).toMatchObject({ game_started: true });
  expect(await ask('battle_royale_lobby_poll/77')).toEqual({});
  expect(await ask('load_battle_royale/')).toMatchObject({ game_view_data: { sr: expect.any(String) } });
});

test('players who join together play the same match, and the next lobby costs Favor Points', async () => {
  await ask('join_battle_royale_lobby/1');
  await ask('join_battle_royale_lobby/1', asOther);
  later(21);
  const next = await ask('load_battle_royale/', { access_token: 'z' });
  expect(next.lobby_view_data).toMatchObject({ lobby_join_purchase_type: 'fp', fp_join_cost: 2, joined_lobby: false });
  later(10);
  const [one, two] = await Promise.all(
    ['x', 'y'].map(async (access_token) => {
      const { sr } = (await ask('load_battle_royale/', { access_token })).game_view_data;
      const connection = connect(sr);
      await expect.poll(() => connection.last('getGameStateResponse')).toBeDefined();
      return connection.last('getGamePlayerResponse');
    }),
  );
  expect(one.gameId).toBe(two.gameId);
  expect(one.id).not.toBe(two.id);
});

test('players read the damage of each attack, and loot those they knock out', async () => {
  const connection = await startMatch();
  const { fightList, player: own } = connection.last('getGameStateResponse');
  expect(fightList).toMatchObject({ activePlayers: 12, totalPlayers: 12 });
  const [{ id: targetId }] = fightList.targets;
  const attack = () => connection.say('attackPlayer', { fromId: own.id, targetId });
  attack();
  later(10);
  for (let i = 0; i < 9; i++) attack();
  await expect
    .poll(() => connection.last('playerKilledResponse'))
    .toMatchObject({ id: targetId, rewards: { medkits: 0 } });
  expect(connection.last('gameError').message).toMatch(/^You dealt \d+ damage to Norrik \d+$/);
  expect(connection.last('gameStateDiff').player).toMatchObject({ killedPlayerData: [{ id: targetId }] });
  expect(connection.last('gameStateDiff').player.vitality).toBeLessThan(60);
});

test('a med kit has to be approved by the match, is paid for once, and renews the signed request', async () => {
  const connection = await startMatch();
  later(10);
  const { gameId } = connection.last('getGamePlayerResponse');
  const { favorPoints } = player;
  expect(await ask(`buy_medkit/${gameId}`)).toMatchObject({ txn: false });
  connection.say('canPlayerBuyMedkit');
  await expect.poll(() => connection.heard.flat()).toContain('medkitPurchaseInitResponse');
  const { sr } = await ask(`buy_medkit/${gameId}`);
  expect(await ask(`buy_medkit/${gameId}`)).toMatchObject({ txn: false });
  expect(player.favorPoints).toBe(favorPoints - 1);
  connection.renew(sr);
  await expect.poll(() => connection.heard.flat()).toContain('updateSrResponse');
  expect(connection.last('gameStateDiff').player).toMatchObject({ medkitCount: 2, medKitsPurchased: 1 });
  expect(await ask('buy_medkit/unknown')).toEqual({});
});

test('the match refuses signed requests that are made up or belong to another player', async () => {
  const guest = connect('guessed');
  await expect.poll(() => guest.heard.flat()).toContain('disconnect');
  const connection = await startMatch();
  await ask('join_battle_royale_lobby/0', asOther);
  later(32);
  const { sr } = (await ask('load_battle_royale/', asOther)).game_view_data;
  connection.renew(sr);
  await expect.poll(() => connection.heard.flat()).toContain('disconnect');
});

test('players who leave early keep their place, are paid once, and see the result again in the lobby', async () => {
  const connection = await startMatch();
  later(10);
  const { gameId } = connection.last('getGamePlayerResponse');
  connection.say('disconnectSocket');
  await expect.poll(() => connection.last('kill_connection')).toEqual({ gameId });
  expect(await ask(`leave_game/${gameId}`)).toMatchObject({ left_game_completely: true });
  // The answer with the result may get lost, so the lobby shows it once more.
  const { user, ...result } = await ask(`payout_game_over_rewards/${gameId}`);
  const { payout_result, lobby_view_data } = await ask('load_battle_royale/');
  expect(payout_result).toEqual({ show_modal: true, ...result });
  expect(payout_result).toMatchObject({ player_stats: { rank: 12, player_kills: 0 } });
  expect(lobby_view_data).toMatchObject({ joined_lobby: false });
  expect((await ask('load_battle_royale/')).payout_result).toBeUndefined();
});

test('players leave on all their devices at once, and each shows the result', async () => {
  const devices = [1, 2].map(() => ({
    auth_network: 'pass',
    access_token: `${server.world.signIn('kari@example.com', 'fjord')}`,
  }));
  await ask('join_battle_royale_lobby/2', devices[0]);
  later(32);
  const connections = [];
  for (const device of devices) {
    const connection = connect((await ask('load_battle_royale/', device)).game_view_data.sr);
    await expect.poll(() => connection.last('getGameStateResponse')).toBeDefined();
    connections.push(connection);
  }
  connections[0]?.say('disconnectSocket');
  for (const { last } of connections) await expect.poll(() => last('kill_connection')).toBeDefined();
  for (const device of devices) expect(await ask('load_battle_royale/', device)).toHaveProperty('payout_result');
});

test('a match ends without the player, and their reward waits in the lobby', async () => {
  await ask('join_battle_royale_lobby/5');
  later(400);
  const { payout_result } = await ask('load_battle_royale/');
  expect(payout_result).toMatchObject({ show_modal: true, payout_result: { xp_payout: { result: true } } });
  const { players } = await ask('get_battle_royale_lobby_leaderboard/');
  expect(Object.keys(players)).toHaveLength(12);
  expect(Object.values(players)).toContainEqual(expect.objectContaining({ name: player.name }));
  // Another player has started a match by now.
  await ask('join_battle_royale_lobby/0', asOther);
  later(33);
  expect(await ask('load_battle_royale/', asOther)).toHaveProperty('game_view_data');
  expect(await ask('get_battle_royale_lobby_leaderboard/')).toMatchObject({ players });
});

test('a match for Favor Points rewards the top three, and the next lobby shows these rewards', async () => {
  expect(await ask('get_battle_royale_lobby_rewards/')).toEqual({ rewards: {} });
  await ask('join_battle_royale_lobby/1');
  later(400);
  await ask('load_battle_royale/');
  player.favorPoints = 1;
  expect(await ask('join_battle_royale_lobby/0')).toMatchObject({ result: false, msg: 'You need more Favor Points.' });
  player.favorPoints = 2;
  await ask('join_battle_royale_lobby/0');
  expect(player.favorPoints).toBe(0);
  later(33);
  expect(await ask('get_battle_royale_lobby_rewards/')).toEqual({ rewards: { 1: null, 2: null, 3: null } });
  later(400);
  const { rewards } = await ask('get_battle_royale_lobby_rewards/');
  expect(rewards[1]).toMatchObject({ ranked_fp: { result: true, quantity: 12 }, ranked_items: { result: true } });
  const { rank } = (await ask('load_battle_royale/')).payout_result.player_stats;
  expect(player.favorPoints).toBe(Number(rewards[rank]?.ranked_fp.quantity ?? 0));
});
