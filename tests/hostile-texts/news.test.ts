import { invitesOf } from '../../server/social/invites';
import type { World } from '../../server/world';
import { now } from '../../server/world/clock';
import { newestAccount } from '../player';
import { walk } from './walk';

walk('the news', {}, async (player) => {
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

walk('the alerts', {}, async (player) => {
  await player.sees('Currently in:');
  addAlerts(player.server.world);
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

/** Gives the player alerts: earnings from the inner circle, and two invitations. */
function addAlerts(world: World): void {
  const account = newestAccount(world);
  const [friend] = account.circle.keys();
  if (friend) account.circle.set(friend, 0);
  for (const neighbour of world.neighbours.slice(5, 7)) invitesOf(account).set(neighbour, now());
}
