import { beforeEach, expect, test } from 'vitest';
import type { Board, BoardsAnswer } from '../src/game/leaderboards/answers';
import { type Ask, startWorld } from './testing';
import type { Player } from './world/player';

let ask: Ask;
let player: Player;
beforeEach(async () => {
  ({ ask, player } = await startWorld());
});

const page = (path: string) => ask<Board>(`get_filter_leaderboard/${path}`);

test("the world has three pages of players, and friends are the player's allies", async () => {
  const { friends, world, world_quest } = await ask<BoardsAnswer>('get_leaderboard/');
  expect([friends?.[0]?.name, friends?.[3]?.self]).toEqual(['Ketil Half-Hand', true]);
  expect([world?.[0]?.lvl, world?.[29]?.lvl, world?.[30]]).toEqual([80, expect.any(Number), undefined]);
  expect(world_quest).toMatchObject({ sort: 'quests_completed', self_rank: { data: { uid: player.id } } });
  const counts = await Promise.all([1, 2, 3, 4].map((number) => page(`world/level/${number}`)));
  expect(counts.map(({ count }) => count)).toEqual([30, 30, 14, 0]);
});

test("actions raise a player's rank, and unknown boards and orders are empty", async () => {
  await ask('do_quest/101');
  expect((await page('friends/quests_completed'))[0]).toMatchObject({ uid: player.id, q_qty: 1 });
  for (const path of ['friends/toString', 'nobody/level', 'world/level/0', 'world/level/x']) {
    expect([path, (await page(path)).count]).toEqual([path, 0]);
  }
});
