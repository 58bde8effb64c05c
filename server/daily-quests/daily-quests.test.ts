import { beforeEach, expect, test, vi } from 'vitest';
import { PLACES } from '../quests/places';
import { questProgressOf } from '../quests/rules';
import { type Ask, startWorld } from '../testing';
import { countActions } from '../world/actions';
import { DAY } from '../world/clock';
import { lockFeatures } from '../world/gates';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;

beforeEach(async () => {
  ({ ask, player } = await startWorld(1000.5 * DAY * 1000));
});

const list = () => ask('view_daily_quest_list/');
const sleep = (days: number) => vi.setSystemTime(Date.now() + days * DAY * 1000);

test('actions count for daily quests, and a finished quest is announced once', async () => {
  const [, { progress }] = (await list()).daily_quests;
  expect(progress).toEqual({ percent: 0, string_p1: '0 / 120', string_p2: 'Energy spent' });
  countActions(player, { energy: 119 });
  expect((await list()).daily_quests[1].progress).toMatchObject({ percent: 99, string_p1: '119 / 120' });
  const { user } = await ask('do_quest/101');
  expect(user).toMatchObject({
    loot_chest_count: 1,
    daily_quest_complete: [{ progress: { percent: 100 }, rewards: [{ quantity: 1 }] }],
  });
  expect((await ask('load_user/')).user).not.toHaveProperty('daily_quest_complete');
  expect(await list()).toMatchObject({ chest_count: 1, daily_quests: [{}, {}], quest_history: [{ rerolled: false }] });
});

test('each midnight adds a quest if there is room, and allows a new re-roll', async () => {
  const ids = async () => (await list()).daily_quests.map(({ id }: { id: number }) => id);
  const [first, ...others] = await ids();
  expect((await ask(`reroll_daily_quest/${first}`)).daily_quests).toHaveLength(3);
  expect(await ids()).toEqual([4, ...others]);
  for (const id of [first, others[0]]) expect(await ask(`reroll_daily_quest/${id}`)).toMatchObject({ txn: false });
  expect(await list()).toMatchObject({ rerolls: 0, time_to_next_day: DAY / 2, time_to_second_day: 1.5 * DAY });

  countActions(player, { energy: 999, boosts: 99 });
  expect(await ids()).toHaveLength(1);
  sleep(0.6);
  expect(await ids()).toHaveLength(2);
  expect(await list()).toMatchObject({ rerolls: 1 });
  sleep(5);
  expect(new Set(await ids()).size).toBe(3);
});

test("daily quests don't start before the tutorial is over and the feature is unlocked", async () => {
  player.extraFields.ftue_key = 'quest_1';
  countActions(player, { energy: 999 });
  player.extraFields.ftue_key = '';
  lockFeatures(player);
  countActions(player, { energy: 999 });
  expect((await list()).daily_quests).toHaveLength(3);
  player.level = 9;
  countActions(player, { energy: 999 });
  expect((await list()).daily_quests).toHaveLength(2);
});

test('players only get quests that they can do', async () => {
  lockFeatures(player);
  player.level = 5;
  const units = async () =>
    (await list()).daily_quests.map(({ progress }: { progress: { string_p2: string } }) => progress.string_p2);
  expect(await units()).toEqual(['Battles won', 'Energy spent', 'Items found']);
  for (const { quests } of PLACES) for (const { id } of quests) questProgressOf(player).done.set(id, 999);
  countActions(player, { victories: 3, energy: 120, finds: 3 });
  sleep(3);
  expect(await units()).toEqual(['Adventures done', 'Bosses defeated', 'Players invited']);
});
