import { walk } from './walk';

walk('the gifts', {}, async (player) => {
  await player.press('#bb_home_gifts');
  await player.sees('Gifts for You');
  await player.press('.bb_accept_gift');
  await player.sees('You have received the');
  await player.press('.bb_send_back_gift');
  await player.sees('You have sent the');
  await player.tap('Accept All');
  await player.tap('Send Back To All');
  await player.tap('Send More');
  await player.sees('From the Harbour');

  await player.press('.show-wishlist');
  await player.press('.bb_change_wishlist_item');
  await player.press('.share_gift');
  await player.sees('Empty Slot');
  await player.press('.show-share');
  await player.press('.share_gift');
  await player.sees('gift with your friends!');
  await player.tap('Select All');
  await player.press('.bb_send_gifts');
  await player.sees('Your gift is on the way');
});

walk('the boosts', { beginning: { energy: 2 } }, async (player) => {
  await player.press('#bb_home_boosts');
  await player.press('.bb_send_energy');
  await player.tap('Select All');
  await player.press('.send_boosts_button');
  await player.sees('No Boost Eligible');
  await player.tap('Use Boosts');
  await player.sees('is offering Berserker Boosts');
  await player.press('.bb_use_boost');
  await player.sees('Next Available In:');
});
