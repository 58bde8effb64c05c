import { expect } from 'vitest';
import { test } from './player';

test("a player opens a neighbour's profile, changes their own name and look, and browses the leaderboard", async ({
  wealthyPlayer,
}) => {
  const [player, account] = await wealthyPlayer();
  await player.signIn();

  await player.press('.bb_daily_reward_icon');
  await player.sees('Your Daily Reward');
  await player.press('#gp_goal');
  await player.press('.gp-battle-link');
  await player.press('#battle_list .view-profile-action');
  await player.sees('Knockouts');
  await player.press('.alert-close');

  // The sister game only appears in profiles from this level on.
  account.level = 50;
  await player.press('.user-skill-action');
  await player.tap('Go there now!');
  await player.press('.alert-close');
  await player.press('#bb_profile_name');
  await player.page.locator('#name_change_val').fill('Kari Loud-Oar');
  await player.press('#bb_change_name');
  await player.sees("You're now called Kari Loud-Oar.");
  await player.press('.alert-close');

  await player.press('[data-tab="vanity"]');
  await player.press('.bb_equip_vanity');
  await player.find('.bb_unequip_vanity').first().waitFor();
  await player.press('.trophy-case-item-container');
  await player.press('#filter_header');
  await player.tap('Renown');
  await player.press('.bb-trophy-case-equip:not(.disabled)');
  await player.press('#header_back');
  await player.find('.niche img').first().waitFor();

  await player.tap('More');
  await player.tap('Leaderboards');
  await player.sees('Kari Loud-Oar');
  await player.tap('World');
  for (const place of ['31', '61']) {
    await player.press('#load-more-btn');
    await player.find('.ranked', { hasText: place }).first().waitFor();
  }
  await player.press('#load-less-btn');
  await player.press(player.find('.user-profile-link', { hasText: 'Eyvind' }));
  await player.sees('Knockouts');
  await player.press('.alert-close');
  await player.sees('Problems or issues');
  expect(player.problems).toEqual([]);
});
