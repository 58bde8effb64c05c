import { walk } from './walk';

walk('the accounts and help pages', {}, async (player) => {
  await player.sees('Currently in:');

  await player.tap('More');
  await player.tap('My Account');
  await player.sees('Other Accounts');
  await player.tap('More');
  await player.tap('FAQ/Support');
  await player.press(player.page.getByText('Why is the sea so cold?'));
  await player.sees('a list of complaints');
  await player.press(player.page.getByLabel('Close'));
  await player.tap('Help');
  await player.press('.help-menu-button');
  await player.press(player.page.getByText('How adventures work'));
  await player.sees('marks the items that you lack');
  await player.press(player.page.getByLabel('Close'));
});
