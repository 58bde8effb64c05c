import { expect, test } from 'vitest';
import { newPlayer } from './player';

test('a newcomer chooses a hero, is led on, and finds their settings again', async () => {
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

  for (const { more } of player.server.world.players.values()) more.ftue_key = '';
  await player.page.reload();
  await openSettings();
  await player.press(player.page.getByLabel('Music Enabled'));
  for (const pane of ['General', 'Alerts', 'Fight']) {
    await player.tap(pane);
    await player.look();
  }
  await player.tap('Loadout C');
  await player.tap('Save Settings');
  await player.sees('Your settings are saved.');

  await player.page.reload();
  await openSettings();
  expect(await player.page.getByLabel('Music Enabled').isChecked()).toBe(false);
  await player.tap('Fight');
  expect(await player.page.locator('.loadout-settings-row.active').textContent()).toContain('Loadout C');
  expect(player.complaints).toEqual([]);

  async function openSettings(): Promise<void> {
    await player.tap('More');
    await player.tap('Settings');
    await player.sees('Music Volume');
  }
});
