import { beforeEach, describe, expect, test, vi } from 'vitest';
import { PLACES } from '../quests/places';
import { type Ask, asOther, startWorld } from '../testing';
import type { World } from '../world';
import { befriend, unfriend } from '../world/allies';
import { DAY, HOUR, MINUTE } from '../world/clock';
import { foundGuild } from '../world/guilds';
import type { Player } from '../world/player';

let ask: Ask;
let world: World;
let player: Player;
let other: Player;
const QUEST = `${PLACES[0]?.quests[0]?.id}`;
beforeEach(async () => {
  let server: { world: World };
  ({ ask, server, player, other } = await startWorld(DAY * 1000));
  world = server.world;
  befriend(player, other);
});

interface Entry {
  u_id: number;
  type?: string;
  event: string;
  id?: string;
  act?: { disabled?: boolean };
}

const pass = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000);
const feed = async (path = '', form = asOther): Promise<Entry[]> => (await ask(`load_social_new/${path}`, form)).social;
const ofPlayer = async (type: string) =>
  (await feed()).find((entry) => entry.u_id === player.id && entry.type === type);

test('the latest player to join a guild comes first in the feed', async () => {
  pass(3 * HOUR);
  foundGuild(world, player, { name: 'Oars', tag: 'OAR', flag: '' });
  expect((await feed('personal/factions'))[0]).toMatchObject({ u_id: player.id });
});

describe('a call for help', () => {
  test('appears in the feeds of all allies, and only the first one can answer it', async () => {
    await ask('do_ask_for_quest_help/', { quest_id: QUEST });
    expect(await ofPlayer('quest-help')).toMatchObject({ id: `x_${player.id}_${QUEST}`, act: { disabled: false } });
    const help = async (form: Record<string, string>) =>
      (await ask(`do_quest_help/${player.id}/${QUEST}/1`, form)).response;
    const { cash } = other;
    expect(await help({ access_token: 'stranger' })).toMatchObject({ txn: false });
    expect(await help(asOther)).toMatchObject({ txn: true, cash: 40, xp: 1 });
    expect([other.cash - cash, (await help(asOther)).msg]).toEqual([40, 'Another player was faster.']);
    expect(await ofPlayer('quest-help')).toMatchObject({ act: { disabled: true } });
    expect((await ask('load_news_new/')).activity[0].msg).toContain(`<a id="view_${other.id}"`);
    pass(DAY);
    expect(await ofPlayer('quest-help')).toBeUndefined();
  });

  test('is answered by a neighbour within a minute if no ally is a real player', async () => {
    unfriend(player, other);
    const { cash } = player;
    await ask('do_ask_for_quest_help/', { quest_id: QUEST });
    pass(MINUTE);
    await ask('get_polled_data/0/0/0/0');
    expect(player.cash - cash).toBe(40);
  });

  test('against an enemy is answered by fighting them', async () => {
    const [enemy] = world.neighbours.slice(-2);
    await ask('do_ask_for_battle_help/', { target_id: `${enemy?.id}` });
    expect(await ofPlayer('attack-help')).toMatchObject({ id: `x_${enemy?.id}` });
    await ask(`do_attack_target_new/${enemy?.id}`, asOther);
    expect(await ofPlayer('attack-help')).toMatchObject({ act: { disabled: true } });
    expect((await ask(`do_help_attack/${player.id}/${enemy?.id}`, asOther)).response.txn).toBe(false);
  });

  test('can also be for chieftains, boosts, gifts or a boss', async () => {
    other.circle.set(player, 0);
    await ask('do_contract_request_help/');
    await ask('request_boost/1');
    await ask('send_attack_boost/');
    await ask('swap_wishlist_item/knife/0');
    await ask('do_start_boss_new/11/0');
    await ask(`do_boss_request_help/11/${player.id}`);
    const types = (await feed()).filter(({ u_id }) => u_id === player.id).map(({ type }) => type);
    expect(types.sort()).toEqual(['boost', 'boss-view', 'contract-help', 'gift-wishlist-send', 'request-boost']);
    expect((await ask(`do_contract_help/${player.id}`, asOther)).response.txn).toBe(true);
    expect(await ofPlayer('contract-help')).toBeUndefined();
  });
});

test('a new player can act on everything that neighbours ask for in the feed', async () => {
  const [ally] = world.neighbours;
  const paths: Partial<Record<string, (ids: string[], entry: Entry) => string>> = {
    'quest-help': (ids) => `do_quest_help/${ids.join('/')}/1`,
    'punch-help': (ids) => `do_punch_help/${ids.join('/')}`,
    'gift-send': (ids) => `send_single_gift/${ids.join('/')}`,
    'boss-view': (ids) => `do_load_boss_new/${ids.join('/')}/`,
    boost: (_ids, { u_id }) => `use_boost/attack/${u_id}`,
  };
  const entries = await feed('', { access_token: 'x' });
  expect(entries.map(({ event }) => event)).toEqual(
    expect.arrayContaining(['boss', 'boost_share', 'share', 'request']),
  );
  for (const entry of entries) {
    const path = paths[entry.type ?? '']?.((entry.id ?? '').split('_').slice(1), entry);
    const answer = path ? await ask(path) : {};
    expect([path, answer.txn ?? answer.response?.txn]).not.toContain(false);
  }
  expect(ally && player.circle.has(ally)).toBe(true);
});

test('a filtered feed shows one kind of entry, or says that there is none', async () => {
  const kinds = new Set((await feed('personal/share')).map(({ event }) => event));
  expect([...kinds]).toEqual(['boost_share', 'share']);
  expect(await feed('personal/recruit')).toMatchObject([{ msg: 'Your Feed is currently empty.' }]);
});

test('players see how many entries are new, and can delete them', async () => {
  const counts = async () => (await ask('get_polled_data/0/0/0/0')).notifications;
  expect(await counts()).toMatchObject({ feed_count: 0, history_count: 0, updates_count: 0 });
  await ask('delete_all_history_messages/');
  expect((await ask('load_news_new/')).activity).toMatchObject([{ title: 'Empty List' }]);
  pass(6 * MINUTE);
  expect((await counts()).history_count).toBe(1);
  const [raid] = (await ask('load_news_new/')).activity;
  expect(raid).toMatchObject({ type: 'raid', act: { type: 'attack-user' }, tu_id: raid.u_id });
  expect((await ask('clear_news_count', { key: 'history' })).notifications.history_count).toBe(0);
  const forget = async () => (await ask(`delete_history_message/log/raid/${raid.full_ts}`)).txn;
  expect([await forget(), await forget()]).toEqual([true, false]);
});

test('markup in a name is escaped in the history', async () => {
  other.name = '<b>$&</b>';
  unfriend(player, other);
  await ask(`invite_user_new/${other.id}`);
  await ask(`invite_user_new/${player.id}`, asOther);
  expect((await ask('load_news_new/')).activity[0].msg).toContain('>&#60;b&#62;$&#38;&#60;/b&#62;</a>');
});

test.each([
  ['of an ally', 'invite_user_new/PLAYER'],
  ['of a new ally', 'do_accept_invite/PLAYER'],
  ['of an elite chieftain', 'do_contract_help/PLAYER'],
  ['of a guild', 'send_auto_join_request/GUILD/0/0/1/0'],
])('markup in the name %s is escaped in the message', async (_who, path) => {
  const name = '<b>Odd</b>';
  other.name = name;
  const { id } = foundGuild(world, other, { name, tag: 'ODD', flag: '' });
  if (path.startsWith('do_accept')) {
    unfriend(player, other);
    await ask(`invite_user_new/${player.id}`, asOther);
  }
  const answer = await ask(path.replace('PLAYER', `${other.id}`).replace('GUILD', `${id}`));
  expect(answer.response?.msg ?? answer.message).toContain('&#60;b&#62;Odd&#60;/b&#62;');
});

test('players can filter the posts about the game and about the app', async () => {
  const count = async (kind: string) => (await ask(`load_${kind}_news/`)).posts.length;
  expect([await count('all'), await count('game'), await count('mobile')]).toEqual([3, 2, 1]);
});
