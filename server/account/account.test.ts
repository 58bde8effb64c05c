import { beforeEach, expect, test } from 'vitest';
import { type Ask, startWorld } from '../testing';
import type { Player } from '../world/player';

let ask: Ask;
let player: Player;

beforeEach(async () => {
  ({ ask, player } = await startWorld());
  player.extraFields.ftue_key = 'char_select';
});

test('new players choose a character before anything else, and the first one is free', async () => {
  const { user, char_data } = await ask('load_user/');
  expect([user.char_sel, char_data.char_items.length, char_data.close]).toEqual([1, 7, undefined]);
  for (const id of [7, 70]) expect(await ask(`do_char_select/${id}`)).toEqual({ txn: false, msg: expect.any(String) });
  expect(player.extraFields.ftue_key).toBe('char_select');

  const chosen = await ask('do_char_select/1');
  expect(chosen).toMatchObject({ txn: true, user: { char_sel: false, ftue_key: 'name_change', en_step: 150 } });
  expect(await ask('load_user/')).not.toHaveProperty('char_data');
  // A page that was reloaded before the answer arrived offers the choice again.
  for (const id of [1, 2])
    expect(await ask(`do_char_select/${id}`)).toMatchObject({ user: { char_sel: false, ftue_key: 'name_change' } });
  expect(player.favorPoints).toBe(20);
});

test('another character costs Favor Points and has other strengths', async () => {
  await ask('do_char_select/1');
  player.extraFields.ftue_key = '';
  expect(await ask('do_char_select/2')).toMatchObject({ txn: false, msg: 'You need more Favor Points.' });
  player.favorPoints = 60;
  expect(await ask('do_char_select/1')).toMatchObject({ txn: false });
  expect(await ask('do_char_select/2')).toMatchObject({ txn: true, user: { en_step: 180, offer_num: 35 } });
  expect((await ask('load_quest/')).quests[0].cash_val).toBe(
    Math.round(1.1 * (await questsAsWarrior()).quests[0].cash_val),
  );
});

async function questsAsWarrior() {
  expect(await ask('do_char_select/3')).toMatchObject({ txn: true, user: { hp_step: 45 } });
  return ask('load_quest/');
}

test('settings are saved, and an invalid e-mail address changes nothing', async () => {
  const typed = { first_name: 'Kari', email: 'kari@example.com' };
  expect(await ask('save_general_settings/', typed)).toMatchObject({ email_update: true });
  expect(await ask('save_general_settings/', { first_name: 'Odd', email: 'odd' })).toEqual({ msg: expect.any(String) });
  expect(await ask('subscribe_email/', { email: 'odd' })).toMatchObject({ result: false });
  await ask('save_fight_settings/1/1');
  await ask('toggle_transactional_notification_preference', { group: 'guild' });
  const settings = await ask('get_mobile_settings/');
  expect(settings).toMatchObject({ ...typed, has_email: true, medic_enabled: true, subscribed: false });
  expect(settings.user_loadouts.map(({ active }: { active: boolean }) => active)).toEqual([false, true, false]);
  const groups: { enabled: boolean }[] = settings.trans_notif_prefs.trans_groups;
  expect(groups.map(({ enabled }) => enabled)).toEqual([true, false, true]);
});
