import { expect, test, vi } from 'vitest';
import type { MinigameEntry } from '../../src/game/minigames/answers';
import type { DoorOpened, DoorsAnswer } from '../../src/game/minigames/calendar/answers';
import { asOther, startWorld } from '../testing';
import { befriend } from '../world/allies';
import { DAY, MINUTE, SEASON, secondsLeftIn } from '../world/clock';

async function begin() {
  const world = await startWorld();
  const { ask } = world;
  const list = async (): Promise<MinigameEntry> => (await ask('load_minigame_list/all')).minigames[0];
  const { id, u_id } = await list();
  const open = (door: number) => ask<DoorOpened>(`do_minigame_shoot_target/${id}/${u_id}/${door}/1`);
  const left = async () => (await ask<DoorsAnswer>(`get_calendar_doors/${id}`)).targets_left;
  return { ...world, id, list, open, left };
}

test('players can open all doors at once by buying keys, but only twice', async () => {
  const { ask, player, id, list, open, left } = await begin();
  for (const door of [1, 2, 3, 4])
    expect(await open(door)).toMatchObject({ response: { txn: true, clear_payout: [] } });
  expect(await open(5)).toMatchObject({
    response: { txn: false, message: expect.stringContaining('Purchase more') },
    minigame: { num_shots: 0 },
  });
  expect(await ask(`do_minigame_buyshots/${id}/2`)).toMatchObject({
    response: { txn: true },
    minigame: { num_shots: 5 },
  });
  for (const door of [5, 6, 7, 8]) await open(door);
  const { cash } = player;
  expect(await open(9)).toMatchObject({
    response: { clear_payout: { cash: 1500, items: [{ simple_name: 'Raven Feather' }] }, completed: 1, max_plays: 2 },
  });
  expect([player.cash - cash, player.items.feather]).toEqual([1800, 1]);

  // The second round.
  expect(await left()).toBe(0);
  await ask(`load_minigame/${id}`);
  expect(await left()).toBe(9);
  await ask(`load_minigame/${id}`);
  player.favorPoints = 24;
  for (const tier of [2, 2]) await ask(`do_minigame_buyshots/${id}/${tier}`);
  for (let door = 1; door <= 9; door++) await open(door);
  await ask(`load_minigame/${id}`);
  expect([await left(), (await list()).locked, player.items.amber]).toEqual([0, true, 1]);
});

test('refused requests cost nothing', async () => {
  const { ask, player, id, list, open } = await begin();
  await open(1);
  const before = [player.cash, player.favorPoints, (await list()).num_shots];
  player.favorPoints = 2;
  const refusals = await Promise.all([
    open(1),
    open(10),
    ask(`do_minigame_shoot_target/1/${player.id}/2/1`),
    ask(`do_minigame_buyshots/${id}/3`),
    ask(`do_minigame_buyshots/1/1`),
    ask(`do_minigame_buyshots/${id}/1`),
  ]);
  for (const { response } of refusals) expect(response).toMatchObject({ txn: false, message: expect.any(String) });
  expect(refusals.at(-1)?.response).toEqual({ txn: false, message: 'Insufficient favor points.', cost: 3 });
  expect(player.favorPoints).toBe(2);
  player.favorPoints = Number(before[1]);
  expect([player.cash, player.favorPoints, (await list()).num_shots]).toEqual(before);
});

test('each friend brings one key, after a call for help or through a link', async () => {
  const { ask, player, other, id, list } = await begin();
  const help = (token: string) => ask(`minigame_help_friend/${id}/${player.id}/1`, { access_token: token });
  expect((await help('x')).txn).toBe(false);
  expect(await help('y')).toMatchObject({ txn: true });
  expect((await help('y')).txn).toBe(false);
  expect(await list()).toMatchObject({ num_shots: 5, friends_helping: 1 });
  expect((await ask('load_news_new/')).activity[0]).toMatchObject({ title: 'Help', u_id: other.id });

  befriend(player, other);
  const calls = async () => {
    const { social } = await ask('load_social_new/personal/minigame_help', asOther);
    return social.filter(({ u_id }: { u_id: number }) => u_id === player.id);
  };
  expect(await calls()).toEqual([]);
  expect((await ask(`do_minigame_request_help/${id}`)).response.txn).toBe(true);
  expect((await ask(`do_minigame_request_help/${id}`)).response.txn).toBe(false);
  // The friend has already helped, so the button is disabled.
  expect(await calls()).toMatchObject([{ type: 'minigame-help', act: { disabled: true } }]);
  vi.setSystemTime(Date.now() + 10 * MINUTE * 1000);
  expect(await list()).toMatchObject({ num_shots: 7, friends_helping: 3, friends_required: 3 });
});

test('a new calendar begins when the time is up, and is announced once', async () => {
  const { ask, id, list, open } = await begin();
  const news = async () => (await ask('get_polled_data/0/0/1/1')).user?.unlocks ?? [];
  await open(1);
  expect(await news()).toEqual([]);
  vi.setSystemTime(Date.now() + (secondsLeftIn(SEASON) + DAY) * 1000);
  expect(await news()).toContainEqual(expect.objectContaining({ type: 'minigame', title: 'Nine Doors' }));
  expect(await news()).toEqual([]);
  expect(await open(2)).toMatchObject({ response: { txn: false } });
  expect(await list()).toMatchObject({ num_shots: 4, status: { targets_left: 9 } });
  expect((await list()).id).not.toBe(id);
});
