import { invitesOf } from '../../server/social/invites';
import type { World } from '../../server/world';
import { now } from '../../server/world/clock';
import { newestIn } from '../player';
import { walk } from './road';

walk('through the news', {}, async (player) => {
  await player.press('#nav_news');
  await player.sees('Is fighting The Avalanche.');
  await player.tap('Help');
  await player.sees('will name a goat after you.');
  await player.tap('Continue');
  await player.press('.feed-author');
  await player.tap('View Profile');
  await player.press('.alert-close');

  await player.press('.home-show-activity');
  await player.press('.row');
  await player.tap('Remove From News');
  await player.press('#clear_all_history');
  await player.tap('Clear All Game History');
  await player.sees('Nothing has happened lately.');
  await player.press('.home-show-news');
  await player.sees('The Harbour Master Has a Desk');
});

walk('through the alerts', {}, async (player) => {
  await player.sees('Currently in:');
  wake(player.server.world);
  await player.press('#header_alerts');
  await player.sees('in earnings from');
  await player.press('.bb_alert_accept');
  await player.sees('are allies now.');
  await player.press('#filter_header');
  await player.press('[data-key="earnings"]');
  await player.tap('Accept All');
  await player.sees('Your Inner Circle has earned you');
  await player.tap('Send Back To All');
  await player.sees('Gift Sent');
  await player.press('#filter_header');
  await player.press('[data-key="invite"]');
  await player.tap('Ignore All');
  await player.tap('Confirm');
  await player.sees('You have ignored all invitations.');
});

/** Two neighbours are at the door, and an old friend has been at the fire for hours. */
function wake(world: World): void {
  const account = newestIn(world);
  const [friend] = account.circle.keys();
  if (friend) account.circle.set(friend, 0);
  for (const neighbour of world.neighbours.slice(5, 7)) invitesOf(account).set(neighbour, now());
}
