import { walk } from './walk';

walk('the adventures', { beginning: { level: 3 } }, async (player) => {
  await player.sees('Wolf Cloak');
  await player.tap('Collect Rewards');
  await player.sees('Congratulations!');
  await player.tap('Continue');
  await player.sees('Currently in:');

  await player.tap('Adventures');
  await player.sees('Mend the Nets');
  await player.press('.place.locked');
  await player.sees('Location Locked');
  await player.press(player.page.getByLabel('Close'));

  await player.startQuest('Chase Off the Seal');
  await player.sees('Missing Items!');
  await player.tap('Buy all items');
  await player.sees('It left, but on its own terms.');
  // The message covers the next button, so close it with a tap.
  await player.press(player.page.getByText('It left, but on its own terms.'));
  await player.tap('Ask for Help');
  await player.sees('Your allies are on their way!');
});
