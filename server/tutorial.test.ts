import { beforeEach, expect, test } from 'vitest';
import { invitesOf } from './social/invites';
import { type Ask, asOther, startWorld } from './testing';
import type { Player } from './world/player';

let ask: Ask;
let player: Player;
let other: Player;
beforeEach(async () => {
  ({ ask, player, other } = await startWorld());
});

test('the tutorial moves on when the player acts, or when the client reports a finished stage', async () => {
  player.extraFields.ftue_key = 'login';
  expect((await ask('load_user/')).user.ftue_key).toBe('char_select');
  await ask('do_char_select/1');
  expect((await ask('load_quest/')).user.ftue_key).toBe('name_change');
  await ask('ftue_stage_update_trigger/name_change');
  expect(await ask('load_quest/')).toMatchObject({ quests: expect.anything(), user: { ftue_key: 'quest_1' } });
});

// The first answer goes to a page that was reloaded before it arrived.
test.each([
  ['level_up', 'ftue_stage_update_trigger/level_up', 'fight_intro'],
  ['skill_1', 'do_allocate_stats/', 'fight_list_2'],
  ['fight_list_2', 'do_attack_target_new/1/0', 'fight_2'],
])('a player who repeats the end of the stage %s learns the next one', async (stage, path, next) => {
  player.extraFields.ftue_key = stage;
  await ask('load_user/');
  await ask(path);
  expect((await ask(path)).user.ftue_key).toBe(next);
});

test('three quests raise a new player to the next level', async () => {
  player.extraFields.ftue_key = 'quest_1';
  const records = [];
  for (let i = 0; i < 3; i++) records.push((await ask('do_quest/101')).user);
  expect(records.map(({ ftue_key }) => ftue_key)).toEqual(['quest_2', 'quest_3', 'level_up']);
  expect(records.at(-1)).toMatchObject({ lvl_up: true, lvl: 2, en: 20 });
});

test('players hire a chieftain for free, and then invite another player', async () => {
  Object.assign(player, { favorPoints: 0 }).extraFields.ftue_key = 'grow_generals';
  const { generals, targets, user } = await ask('load_clan/');
  expect(user.ftue_key).toBe('hired_generals');
  // A page that was reloaded before the answer arrived offers the same again.
  for (const _time of [1, 2]) {
    expect(await ask(generals[0].target)).toMatchObject({
      offer_response: { txn: true },
      user: { ftue_key: 'hired_generals_buy' },
    });
  }
  // The screen is loaded again after the purchase. It must not offer another chieftain for free.
  expect((await ask('load_clan/')).generals[0].cost).toBe(5);
  expect((await ask('ftue_stage_update_trigger/hired_generals_buy')).user.ftue_key).toBe('human_generals');
  for (const _time of [1, 2]) {
    expect(await ask(`invite_user_new/${targets[0].id}`)).toMatchObject({
      txn: true,
      user: { ftue_key: 'daily_rewards' },
    });
  }
});

test('the tutorial also moves on if the invited friend has already invited the player', async () => {
  other.extraFields.ftue_key = 'human_generals';
  invitesOf(other).set(player, 0);
  await ask(`invite_user_new/${player.id}`, asOther);
  expect(other.extraFields.ftue_key).toBe('daily_rewards');
});

test('an attack ends the stage about attacks', async () => {
  player.extraFields.ftue_key = 'fight_intro';
  const { battle, user } = await ask('load_battle_list/');
  expect(user.ftue_key).toBe('fight_list_1');
  expect((await ask(`do_attack_target_new/${battle[0].u_id}/0`)).user.ftue_key).toBe('fight_1');
  expect((await ask('ftue_stage_update_trigger/fight_1')).user.ftue_key).toBe('skill_1');
  expect((await ask('do_allocate_stats/')).user.ftue_key).toBe('fight_list_2');
});

test("the tutorial ends after the last stage, and doesn't start without a first one", async () => {
  expect((await ask('load_user/')).user).not.toHaveProperty('ftue_key');
  player.extraFields.ftue_key = 'ftue_complete';
  expect((await ask('ftue_stage_update_trigger/ftue_complete')).user.ftue_key).toBe('');
});
