import { expect, test, vi } from 'vitest';
import { startWorld } from '../testing';
import { foundGuild, joinGuild, leaveGuild } from '../world/guilds';
import { connectPlayer } from './testing';

test('players can chat in any script, and latecomers read the history', async () => {
  const { server, player, other } = await startWorld();
  const [one, two] = await Promise.all([connectPlayer(server, player), connectPlayer(server, other)]);
  expect(one.welcome).toEqual([
    ['auth_success', { lounge: true }],
    ['handshake_callback', false],
    ['mute_user_list', []],
  ]);
  for (const each of [one, two]) each.say('join_room', 'world');
  expect(await one.room()).toContain('the one with the soup in it?');
  await two.room();

  one.say('chat', ' Þórr <3 fish & chips https://a.test/?b=1&c=2 🐟 ');
  const message = { u_id: player.id, name: player.name, img: player.picture };
  const msg = 'Þórr &lt;3 fish &amp; chips <a>https://a.test/?b=1&amp;c=2</a> 🐟';
  for (const each of [one, two])
    expect(await each.next()).toEqual(['chat', expect.objectContaining({ ...message, msg })]);
  two.say('world_history');
  expect((await two.room()).at(-1)).toBe(msg);
});

test('a room keeps its last 50 messages, and refuses long ones with a reason', async () => {
  const { server, player } = await startWorld();
  const { say, next, room } = await connectPlayer(server, player);
  for (let count = 1; count <= 51; count++) say('chat', `no. ${count}`, 'job');
  say('chat', 'x'.repeat(501));
  expect(await next()).toEqual(['display_server_response', 0, 0, expect.stringContaining('500'), 0]);
  say('join_room', 'job');
  const texts = await room();
  expect([texts.length, texts[0], texts.at(-1)]).toEqual([50, 'no. 2', 'no. 51']);
});

test("only members can use a guild's room, as soon as they have joined", async () => {
  const { server, player, other } = await startWorld();
  const guild = foundGuild(server.world, other, { name: 'Oars', tag: 'OAR', flag: '' });
  const [stranger, member] = await Promise.all([connectPlayer(server, player), connectPlayer(server, other)]);
  member.say('chat', 'psst', 'faction');
  member.say('join_room', 'faction');
  expect(await member.room()).toEqual(['psst']);
  for (const room of ['faction', `guild ${guild.id}`]) stranger.say('join_room', room as 'faction');
  stranger.say('chat', 'hello', 'faction');
  expect(await stranger.next()).toEqual(['failed_faction']);
  expect(await stranger.next()).toEqual(['display_server_response', 0, 0, expect.any(String), 0]);

  joinGuild(player, guild);
  leaveGuild(server.world, other);
  member.say('chat_handshake', other.record().encoded_handshake ?? '');
  expect(await member.next()).toEqual(['handshake_callback', false]);
  stranger.say('join_room', 'faction');
  await stranger.room();
  stranger.say('chat', 'Are they gone?');
  expect(await stranger.next()).toEqual(['chat', expect.anything()]);
  member.say('get_room_history', 'faction');
  expect(await member.next()).toEqual(['failed_faction']);
});

test("removed members don't get their guild's messages, even if the game still shows its room", async () => {
  const { server, player, other } = await startWorld();
  joinGuild(other, foundGuild(server.world, player, { name: 'Oars', tag: 'OAR', flag: '' }));
  const [leader, member] = await Promise.all([connectPlayer(server, player), connectPlayer(server, other)]);
  for (const each of [leader, member]) {
    each.say('join_room', 'faction');
    await each.room();
  }
  leaveGuild(server.world, other);
  leader.say('chat', 'Are they gone?');
  await leader.nextOf('chat');
  leader.say('chat', 'They are.', 'world');
  member.say('join_room', 'world');
  expect((await member.room()).at(-1)).toBe('They are.');
});

test('players need a certain level for the tavern, and can enter and leave it', async () => {
  const { server, player } = await startWorld();
  const { say, next, room } = await connectPlayer(server, player);
  say('opt_in_lounge');
  expect(await next()).toEqual(['display_lounge_opt', 1, 10]);
  player.level = 10;
  say('join_room', 'lounge');
  expect(await room()).toEqual([]);
  say('opt_out_lounge');
  expect(await next()).toEqual(['display_lounge_opt', 10, 10]);
});

test('players stay muted on the next visit', async () => {
  const { server, player } = await startWorld();
  const first = await connectPlayer(server, player);
  for (const id of ['7', '8']) first.say('mute_user', id);
  first.say('unmute_user', 7);
  for (const list of [['7'], ['7', '8'], ['8']]) expect(await first.next()).toEqual(['mute_user_list', list]);
  expect((await connectPlayer(server, player)).welcome).toContainEqual(['mute_user_list', ['8']]);
});

test("a player's invite address becomes an invitation", async () => {
  const { server, player } = await startWorld();
  Object.assign(player.extraFields, { invite_url: 'https://a.test/k1', invite_code: 'K1' });
  const { say, next, room } = await connectPlayer(server, player);
  say('join_room', 'job');
  await room();
  say('chat', 'https://a.test/k1');
  expect(await next()).toEqual(['chat', expect.objectContaining({ msg: expect.stringMatching(/^link.*"K1"}\$$/) })]);
});

test('neighbours chat while a player is connected, and answer messages', async () => {
  const { server, player } = await startWorld();
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
  const { say, next, room, leave } = await connectPlayer(server, player);
  say('join_room', 'world');
  const before = await room();
  vi.advanceTimersByTime(30_000);
  expect(await next()).toEqual(['chat', expect.objectContaining({ name: 'Brother Odd', msg: 'I have an oar' })]);
  say('chat', 'Anybody?');
  expect(await next()).toEqual(['chat', expect.objectContaining({ name: player.name })]);
  await expect.poll(() => vi.getTimerCount()).toBe(1);
  leave();
  await expect.poll(() => vi.getTimerCount()).toBe(0);

  const again = await connectPlayer(server, player);
  await new Promise((resolve) => setTimeout(resolve, 2100));
  again.say('join_room', 'world');
  expect((await again.room()).length).toBe(before.length + 3);
});

test('players pay for a colour once, and others see it when it is equipped', async () => {
  const { server, ask, player } = await startWorld();
  player.favorPoints = 7;
  const buy = (id: number) => ask(`do_purchase_chat_store_color/chat_color_purchase/${id}`);
  expect(await buy(3)).toMatchObject({ updated_color_array: [1, 3] });
  for (const id of [3, 4, 100, 1000, 5000]) expect(await buy(id)).toMatchObject({ error_message: expect.any(String) });
  expect(player.favorPoints).toBe(2);
  expect(await ask('do_equip_chat_color/4')).not.toHaveProperty('equipped_color');
  expect(await ask('do_equip_chat_color/3')).toMatchObject({ equipped_color: 3 });
  const { say, next } = await connectPlayer(server, player);
  say('join_room', 'job');
  await next();
  say('chat', 'look at me');
  expect(await next()).toEqual(['chat', expect.objectContaining({ chat_color: 3 })]);
});

test('the home screen shows the messages of the last room, or of the world room if that one is closed', async () => {
  const { server, player, ask } = await startWorld();
  foundGuild(server.world, player, { name: 'Oars', tag: 'OAR', flag: '' });
  await ask('set_chat_room_pref/faction');
  expect(await ask('load_home_new/')).toMatchObject({ chat: { room: 'faction' } });
  leaveGuild(server.world, player);
  expect(await ask('load_home_new/')).toMatchObject({ chat: { room: 'world' } });
});
