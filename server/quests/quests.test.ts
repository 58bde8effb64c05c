import { beforeEach, expect, test } from 'vitest';
import type { QuestAnswer, QuestList } from '../../src/game/quests/answers';
import { type Ask, startWorld } from '../testing';
import { ITEMS, type ItemId } from '../world/items';
import type { Player } from '../world/player';
import { PLACES } from './places';

let ask: Ask;
let player: Player;

beforeEach(async () => {
  ({ ask, player } = await startWorld());
});

const places = () => ask<QuestList>('load_quest').then(({ loc_data }) => loc_data);

/** Does a quest several times with full Energy, and returns the progress after each time. */
async function repeat(id: number, times: number) {
  const steps = [];
  for (let i = 0; i < times; i++) {
    player.energy.refill();
    const { quests = [], quest_response } = await ask<QuestAnswer>(`do_quest/${id}`);
    steps.push({ ...quests[0], ...quests[0]?.ach, ...quest_response });
  }
  return steps;
}

test('a quest costs Energy and pays until the Energy runs out', async () => {
  player.energy.spend(15);
  const results = [];
  for (let i = 0; i < 3; i++) results.push((await ask<QuestAnswer>('do_quest/101')).quest_response);
  expect(results).toMatchObject([
    { txn: true, cash: '+32', xp: '+2 XP' },
    { txn: true },
    { txn: false, act: { icon: 'en' } },
  ]);
  expect([player.energy.value(), player.cash, player.experience]).toEqual([1, 1564, 4]);
});

test('each star takes the same number of times, and the third one is announced once', async () => {
  const steps = await repeat(101, 10);
  expect(steps.map(({ rate }) => rate)).toEqual([33, 66, 100, 33, 66, 100, 33, 66, 100, 100]);
  expect(steps.map(({ current_completes }) => current_completes)).toEqual([0, 0, 1, 1, 1, 2, 2, 2, 3, 3]);
  const mastered = steps.map(({ target_achieved, is_complete }) => target_achieved && is_complete);
  expect(mastered.indexOf(true)).toBe(8);
  expect(mastered.lastIndexOf(true)).toBe(8);
});

test('a quest stays locked until its missing items are bought, and they are paid for only once', async () => {
  player.cash = 100;
  expect((await ask<QuestAnswer>('do_quest/105')).quest_response).toMatchObject({ txn: false, act: {} });
  expect(player.energy.value()).toBe(20);
  for (const _attempt of [1, 2]) expect(await ask('do_quest_buy/105')).toMatchObject({ quest_response: { txn: true } });
  expect([player.cash, player.items]).toEqual([10, { rope: 1 }]);
  expect((await repeat(105, 1))[0]).toMatchObject({ txn: true });
  // The player can't afford an axe and a shield.
  expect(await ask('do_quest_buy/202')).toMatchObject({ quest_response: { txn: false } });
});

test("items that can't be bought are found on the quest to which their link leads", async () => {
  player.level = 7;
  expect(await ask('do_quest_buy/403')).toMatchObject({ quest_response: { txn: false } });
  const { q_id } = await ask<QuestList>('find_quest_by_item/goat');
  expect((await places())?.loc_name).toBe('Home Fjord');
  const found = (await repeat(Number(q_id), 3)).map(({ inv_out }) => inv_out);
  expect(found.at(-1)).toMatchObject([{ name: "Somebody's Goat", own: 1 }]);
  expect(player.items.goat).toBe(1);
  expect((await repeat(403, 1))[0]).toMatchObject({ txn: true });
});

test('opponents who are killed on quests count as kills', async () => {
  Object.assign(player, { level: 2, items: { bow: 1 } });
  await repeat(203, 2);
  expect((await ask('load_home_new/')).stats.battle_kills).toBe(4);
});

test('places are unlocked in order, and a locked one tells the required level', async () => {
  expect(await ask('do_location_new/2/quest')).toMatchObject({
    travel: false,
    msg: expect.stringContaining('level 2'),
  });
  expect((await places())?.current).toBe(1);
  player.level = 2;
  expect(await ask('do_location_new/2/quest')).toMatchObject({ travel: true, user: { loc_name: 'Frost Bay' } });
  expect((await places())?.loc_item.map(({ locked }) => Boolean(locked))).toEqual([
    false,
    false,
    true,
    true,
    true,
    true,
  ]);
});

test('a new level announces the unlocked places and their bosses once', async () => {
  player.experience = 9;
  const { user } = await ask<QuestAnswer>('do_quest/101');
  expect(user?.unlocks).toMatchObject([
    { type: 'location', title: 'Frost Bay', attrs: [{ name: 'loc', value: 2 }] },
    { type: 'coop', title: 'The Third Grey Wolf' },
  ]);
  expect(await ask('load_user/')).toMatchObject({ user: { lvl: 2, unlocks: [] } });
});

test('every item that a quest needs can be bought or found earlier', () => {
  const finds = new Set<string>();
  for (const { quests } of PLACES) {
    for (const quest of quests) if (quest.finds) finds.add(quest.finds);
    for (const { name, needs = {} } of quests) {
      const unsold = Object.keys(needs).filter((item) => !ITEMS[item as ItemId].cost);
      expect(
        unsold.filter((item) => !finds.has(item)),
        name,
      ).toEqual([]);
    }
  }
});
