import { expect, test, vi } from 'vitest';
import type { MinigameEntry } from '../../src/game/minigames/answers';
import type { CardGame, HandAnswer, ResetAnswer } from '../../src/game/minigames/high-roller/answers';
import { startWorld } from '../testing';
import { DAY } from '../world/clock';

/** Starts a game with fixed random numbers: the dealer gets a 2 and the player an ace. */
async function begin() {
  const world = await startWorld();
  const { ask } = world;
  const list = async () => {
    const { minigames } = await ask<{ minigames: MinigameEntry[] }>('load_minigame_list/all');
    return minigames.find(({ game_type }) => game_type === 'high_roller') as MinigameEntry & CardGame;
  };
  const game = String((await list()).id);
  const deal = (wager: number, id = game) => ask<HandAnswer>('deal_card/', { game: id, wager: `${wager}` });
  const call = (bet_type: string) => ask<HandAnswer>('deal_card/', { game, bet_type });
  const reset = () => ask<ResetAnswer>('reset_minigame/', { minigame_id: game });
  return { ...world, list, game, deal, call, reset };
}

test('a game is won after five hands, and can then be played again', async () => {
  const { player, list, deal, call, reset } = await begin();
  const { cash } = player;
  expect(await deal(2)).toMatchObject({ txn: true, cards: { dealer: { symbol: '2' } } });
  expect(await call('higher')).toMatchObject({
    process: { game_won: true },
    payout: { response_array: { cash: 480 } },
    data: { chips: 5, wins_earned: 1, wins_required: 5 },
  });
  expect((await reset()).minigame).toBeUndefined();
  for (let hand = 2; hand < 5; hand++) {
    await deal(1);
    expect((await call('higher')).complete).toBeUndefined();
  }
  await deal(1);
  expect(await call('higher')).toMatchObject({
    complete: { response_message: { items: [{ name: 'Silver Arm Ring' }] } },
  });
  expect([player.cash - cash, player.items.ring]).toEqual([6 * 240 + 1200, 1]);
  expect([(await deal(1)).txn, (await list()).active]).toEqual([false, false]);
  expect(await reset()).toMatchObject({ minigame: { active: true, targets_left: 5, num_shots: 1 } });
});

test('a call costs the wager, but draws and refused calls cost nothing', async () => {
  const { list, deal, call } = await begin();
  const refusals = [await call('higher'), await deal(3), await deal(1, '12')];
  for (const { txn, msg } of refusals)
    expect([txn, msg]).toEqual([false, expect.objectContaining({ err: expect.any(String) })]);
  const hand = await deal(4);
  vi.mocked(Math.random).mockReturnValueOnce(0.7);
  expect(await deal(4)).toEqual(hand);
  expect(await deal(1)).toMatchObject({ txn: false, msg: { err: 'wager' } });
  expect(await call('lower')).toMatchObject({ process: { game_won: false }, data: { chips: 3 } });
  expect(await call('lower')).toMatchObject({ txn: false });
  await deal(1);
  // This random number picks another 2 among the 51 remaining cards.
  vi.mocked(Math.random).mockReturnValue(13 / 51);
  expect(await call('higher')).toMatchObject({ process: { game_won: false }, data: { chips: 3 } });
  expect(await deal(4)).toMatchObject({ txn: false, msg: { err: 'not_enough_shots' } });
  expect((await list()).num_shots).toBe(3);
});

test('"Play Again!" leads to the next game when the time is up', async () => {
  const { game, deal, reset } = await begin();
  vi.setSystemTime(Date.now() + 4 * DAY * 1000);
  expect(await deal(1)).toMatchObject({ txn: false, msg: { err: 'out_of_time' } });
  const { minigame } = await reset();
  expect(`${minigame?.id}`).not.toBe(game);
  expect(await deal(1, `${minigame?.id}`)).toMatchObject({ txn: true });
});
