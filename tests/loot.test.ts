import { expect } from 'vitest';
import { test } from './player';

test('crates and loyalty offers are paid once, even if answers get lost', async ({ wealthyPlayer, expect }) => {
  const [player, account] = await wealthyPlayer();
  await player.signIn();
  await player.tap('Shop');
  await player.tap('Crates');
  const novice = player.find('.crate', { hasText: 'Novice' }).locator('.buy-crate').first();
  await player.pressTwice(novice, 'buy_crate');
  await player.sees('Congratulations!');
  player.disturb('buy_crate', { cut: true });
  await player.press('.stage .buy-crate');
  await player.dismissLostAnswer();
  player.disturb('buy_crate', { status: 503 });
  await player.press('.stage .buy-crate');
  await player.dismissLostAnswer();
  await player.press('.alert-close');
  await player.press('#crates_history_header');
  await expect.poll(() => player.find('.open-crate-history').count()).toBe(2);
  await player.press(player.find('.buy-crate', { hasText: '60' }));
  await player.page.getByText('You need 30 more.').waitFor();
  await player.tap('Continue');
  expect([account.favorPoints, account.loyaltyPoints]).toEqual([40 - 2 * 5, 10]);

  await player.tap('Loyalty');
  await player.sees('10 Loyalty Points');
  player.disturb('do_item_buy_new', { cut: true });
  await player.press('.item-action');
  await player.dismissLostAnswer();
  await player.find('#shop_loyalty_available_text', { hasText: /^0$/ }).waitFor();
  expect(account.loyaltyPoints).toBe(0);
  expect(player.gameProblems()).toEqual([]);
});

test('chests are opened and upgraded once, and the page shows how many are left', async ({ wealthyPlayer }) => {
  const [player, account] = await wealthyPlayer();
  account.lootChests = 4;
  await player.signIn();
  await player.tap('Shop');
  await player.tap('Loot');
  const open = player.find('.open-chest').first();
  await player.pressTwice(open, 'open_loot_chest');
  await player.tap('Reveal All');
  await player.tap('Ok, got it');
  await player.sees('(3)');
  player.disturb('open_loot_chest', { cut: true });
  await player.press(open);
  await player.dismissLostAnswer();
  await player.sees('(2)');
  player.disturb('upgrade_loot_chest', { cut: true });
  await player.press('.upgrade-chest');
  await player.dismissLostAnswer();
  await player.sees('Lvl. 2');
  player.disturb('open_loot_chest', { status: 503 });
  await player.press(open);
  await player.dismissLostAnswer();
  expect(await player.find('.lc-history-content-title').count()).toBe(2);
  // Favor points from chests change the balance, so count the loyalty points, which only come from spending.
  expect([account.lootChests, account.loyaltyPoints]).toEqual([2, 5]);
  expect(player.gameProblems()).toEqual([]);
});

test("today's reward is collected once, before the player can change the preference", async ({ wealthyPlayer }) => {
  const [player] = await wealthyPlayer();
  // Show the daily reward card, as on the first visit of a day.
  await player.page.evaluate(() => localStorage.removeItem('daily_reward_modal_shown_ts'));
  await player.signIn();
  const choose = async (preference: string) => {
    await player.press('#filter_header');
    await player.press(`[data-key="${preference}"]`);
  };
  await choose('energy');
  await player.sees('Collect your Daily Reward before changing your preference.');
  await player.tap('Ok, got it');
  player.disturb('collect_daily_rewards', { status: 503 });
  await player.press('#collect_daily_reward');
  await player.dismissLostAnswer();
  await player.pressTwice('#collect_daily_reward', 'collect_daily_rewards');
  await player.press('.prize.down');
  await player.tap('Ok, got it');
  await player.find('.chosen.collected').waitFor();

  await choose('energy');
  player.disturb('update_daily_reward_preference', { cut: true });
  await player.tap('Confirm');
  await player.dismissLostAnswer();
  await player.find('#filter_header_state', { hasText: 'Energy' }).waitFor();
  await player.press('.alert-close');
  await player.sees('Unlock next in:');
  expect(player.server.traffic.received.filter(({ path }) => path.startsWith('collect_daily'))).toHaveLength(2);
  expect(player.gameProblems()).toEqual([]);
});

test('tiers of the battle pass are paid once, and each reward is collected once', async ({ wealthyPlayer }) => {
  const [player, account] = await wealthyPlayer();
  await player.signIn();
  await player.press('#bb_home_battle_pass');
  player.disturb('unlock_battle_pass_tier', { cut: true });
  await player.press('.next-tier');
  await player.press('.bp-unlock-tier');
  await player.dismissLostAnswer();
  await player.sees('Current Reward Tier: 2 of 20');
  expect(account.favorPoints).toBe(40 - 15);

  const [regular, premium] = [
    player.find('#battle_pass_row_tier_1 .regular'),
    player.find('#battle_pass_row_tier_1 .premium'),
  ];
  player.disturb('collect_battle_pass_tier', { cut: true });
  await player.press(regular.getByText('Collect'));
  await player.dismissLostAnswer();
  await regular.getByText('Reward Collected!').waitFor();
  await player.pressTwice(premium.getByText('Collect'), 'collect_battle_pass_tier');
  await player.sees('You have earned 5 FP!');
  await player.tap('Continue');
  expect([account.cash, account.favorPoints]).toEqual([1000 + 250, 40 - 15 + 5]);
  await player.press('#bp_back');
  await player.sees('Currently in:');
  expect(player.gameProblems()).toEqual([]);
});
