import { expect } from 'vitest';
import { test } from './player';

test('a new player chooses a character, and settings are still there after a restart', async ({ newPlayer }) => {
  const player = await newPlayer();
  player.server.world.firstStage = 'char_select';
  await player.open();
  await player.signIn();
  await player.tap('Collect Reward');
  await player.tap('Continue');
  await player.sees('Select Your Character!');
  await player.tap('Asa Moonwake');
  await player.sees('Explorer · Energy Faster');
  await player.tap('Select');
  await player.sees('You Have Selected ...');
  await player.tap('Continue');
  await player.sees('So the sea gave you back!');

  await player.skipTutorial();
  await openSettings();
  await player.press(player.page.getByLabel('Music Enabled'));
  for (const pane of ['General', 'Alerts', 'Fight']) {
    await player.tap(pane);
    await player.checkLayout();
  }
  await player.tap('Loadout C');
  await player.tap('Save Settings');
  await player.sees('Your settings are saved.');

  await player.page.reload();
  await openSettings();
  expect(await player.page.getByLabel('Music Enabled').isChecked()).toBe(false);
  await player.tap('Fight');
  expect(await player.page.locator('.loadout-settings-row.active').textContent()).toContain('Loadout C');
  expect(player.problems).toEqual([]);

  async function openSettings(): Promise<void> {
    await player.tap('More');
    await player.tap('Settings');
    await player.sees('Music Volume');
  }
});

test('a player completes the tutorial, even after restarts and a lost answer', async ({ newPlayer }) => {
  const player = await newPlayer();
  player.server.world.firstStage = 'login';
  await player.open();
  await player.signIn();
  const press = (selector: string) => player.press(player.page.locator(selector).first());
  const listen = () => press('#host_char_contents .bb_close_panel');
  const attack = async () => {
    await press('.ftue-yellow-glow-highlight button');
    await press('#bb_advance_ftue');
  };

  await player.tap('Collect Reward');
  for (const button of ['Continue', 'Select', 'Continue']) await player.tap(button);
  await listen();
  await listen();
  await press('#home_quests_wrapper');
  await press('.ftue-yellow-glow-highlight button');
  for (let i = 0; i < 2; i++) await press('#bb_quest_intro_do_quest_again');
  await player.sees('Level Up!');
  await player.page.reload();
  await listen();
  await press('#home_battles_wrapper');
  await attack();
  await listen();
  await press('#skill-att-min-ftue-action');
  await attack();

  await listen();
  await press('#home_inventory_wrapper');
  await listen();
  await press('.ftue-yellow-glow-highlight button');
  await press('#inventory_item_info_buy_item');
  await listen();
  await press('#inventory_item_info_go_to_arming');
  await press('#bb_autofill_loadout');
  await listen();
  await player.sees('Out there is someone');
  await listen();
  player.disturb('do_attack_target_new', { cut: true });
  await press('.ftue-yellow-glow-highlight button');
  await listen();
  await listen();
  await player.dismissLostAnswer();
  await press('#skill-hp-min-ftue-action');

  await listen();
  await press('#home_rule_wrapper');
  await listen();
  await press('.ftue-yellow-glow-highlight .land-action');
  await player.tap('Continue');
  await press('#home_clan_wrapper');
  await listen();
  await press('.ftue-yellow-glow-highlight .bb_buy_generals');
  await player.tap('Continue');
  await listen();
  await press('.bb_hire_ally.ftue-yellow-glow-highlight');
  await listen();
  await press('.bb_daily_reward_icon');
  await press('#daily_reward_goal');
  await player.sees('Collect Now');
  await player.page.reload();
  await press('#collect_daily_reward');
  await player.tap('Reveal');
  await player.tap('Ok, got it');
  await listen();
  await listen();
  await player.tap('Collect Rewards');
  await player.sees('Battle chieftains');
  expect(player.gameProblems()).toEqual([]);
});
