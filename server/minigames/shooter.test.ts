import { expect, test } from 'vitest';
import type { MinigameEntry } from '../../src/game/minigames/answers';
import type { ShotAnswer } from '../../src/game/minigames/shooter/answers';
import { startWorld } from '../testing';

test('every third shot misses, four hits win the game, and refused shots cost nothing', async () => {
  const { ask, player } = await startWorld();
  const list = async () => (await ask<{ minigames: MinigameEntry[] }>('load_minigame_list/all')).minigames;
  const { id } = (await list()).find(({ game_type }) => game_type === 'shooter') as MinigameEntry;
  const entry = async () => (await list()).find((game) => game.id === id);
  const shoot = (game = id) => ask<ShotAnswer>(`do_minigame_shoot/${game}/${player.id}`);

  expect((await shoot()).response?.txn).toBe(false);
  expect((await ask(`do_minigame_start/${id}/${player.id}`)).minigame).toMatchObject({ active: true, num_shots: 4 });
  const states = [];
  for (let i = 0; i < 4; i++) states.push((await shoot()).response?.state);
  const [hit, miss] = [{ won_payout: true }, { missed_payout: true }];
  expect(states).toEqual([hit, hit, miss, hit]);
  expect(await shoot()).toMatchObject({ response: { txn: false, buy_shots: true }, minigame: { targets_left: 1 } });

  await ask(`do_minigame_buyshots/${id}/2`);
  const { cash } = player;
  expect((await shoot(1)).response?.txn).toBe(false);
  expect(player.cash).toBe(cash);
  expect(await shoot()).toMatchObject({
    response: { state: hit, clear_payout: { points: 2 } },
    minigame: { active: false, store_open: false },
  });
  expect([player.cash, player.items.rune]).toEqual([cash + 420 + 1200, 1]);
  expect((await shoot()).response?.txn).toBe(false);
  expect(await entry()).toMatchObject({ locked: true, num_shots: 4 });
});
