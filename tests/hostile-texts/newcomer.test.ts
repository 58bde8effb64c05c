import { walk } from './walk';

walk('the selection of characters and the settings', { firstStage: 'char_select' }, async (player) => {
  await player.tap('Collect Reward');
  await player.tap('Continue');
  await player.sees('Select Your Character!');
  await player.press('#char_7');
  await player.sees('Requires:');
  await player.press('#char_4');
  await player.checkLayout();
  await player.press('#char_info .button');
  await player.sees('You Have Selected ...');

  await player.skipTutorial();
  await player.tap('More');
  await player.tap('Settings');
  for (const pane of ['General', 'Fight', 'Alerts']) {
    await player.tap(pane);
    await player.checkLayout();
  }
});
