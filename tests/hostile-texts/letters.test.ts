import { walk } from './walk';

walk('the private messages', {}, async (player) => {
  await player.press('#nav_more');
  await player.press('#menu_messages');
  await player.sees('Will you join my clan?');
  await player.press('.bb_accept_invite');
  await player.sees('are allies now.');
  await player.press(player.find('.letter', { hasText: 'We should talk.' }).locator('.bb-message-reply'));
  await player.sees('We should talk.');
  await player.page.getByPlaceholder('Type message here.').fill('Not about the boat!');
  await player.tap('Send');
  await player.sees('Not about the boat!');
  await player.find('.own.sealed').waitFor();

  await player.press('#message_view_public');
  await player.sees('Bring soup.');
  await player.press('.bb-message-more');
  await player.tap('Cancel');
  await player.press('.bb-message-reply');
  await player.page.locator('#public_responses').selectOption({ index: 1 });
  await player.tap('Send');
  await player.find('.own.sealed').waitFor();

  await player.press('#message_view_admin');
  await player.press('.bb-supportpm-reply');
  await player.sees('Is it yours?');
  await player.page.getByPlaceholder('Type message here.').fill('No.');
  await player.tap('Send');
  await player.sees('Pending Admin Response');
});
