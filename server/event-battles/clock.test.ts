import { expect, test, vi } from 'vitest';
import { startWorld } from '../testing';
import { MINUTE } from '../world/clock';
import { type Phase, startPhase } from './clock';

test.each<[Phase, object, object]>([
  ['join', { is_active: false, is_in: false, time: 20 * MINUTE }, { collect_pending: false }],
  ['battle', { is_active: true, is_in: true, health: 100 }, { collect_pending: false }],
  ['collect', { is_active: false, is_in: false, time: 30 * MINUTE }, { collect_pending: true }],
])('a new player finds both wars when the server starts with --event %s', async (phase, header, flags) => {
  // An arena is already running at this time.
  const { server, ask } = await startWorld(Date.UTC(2031, 0, 7, 0, 45));
  startPhase(server.world, phase);
  const newcomer = { access_token: phase };
  server.world.playerOf('anon', phase);
  const { health: _, ...both } = header as { health?: number };
  expect(await ask('get_battle_arena_header_data/', newcomer)).toMatchObject(header);
  expect(await ask('get_faction_war_header_data/', newcomer)).toMatchObject(both);
  for (const path of ['get_battle_arena_lobby_data/', 'get_faction_war_lobby_data/'])
    expect((await ask(path, newcomer)).response.flags).toMatchObject(flags);
  expect((await ask('get_battle_arena_fight_list_data/', newcomer)).targets).toHaveLength(phase === 'battle' ? 5 : 0);
  // The new member wasn't there when the guild did its quests, so there is no reward.
  expect(await ask('load_home_new/', newcomer)).not.toHaveProperty('faction_quest_reward');
});

test('neighbours fight from the first minute when the server starts with a war', async () => {
  const begins = Date.UTC(2031, 0, 2, 0, 5);
  const { server, ask } = await startWorld(begins);
  startPhase(server.world, 'battle');
  vi.setSystemTime(begins + 5 * MINUTE * 1000);
  const { groups: players } = await ask('get_battle_arena_leaderboard/');
  const { groups: guilds } = await ask(`get_faction_war_leaderboard/${begins / 1000}/1/overall/0`);
  for (const [best] of [players, guilds]) expect(best.war_points).toBeGreaterThan(0);
});
