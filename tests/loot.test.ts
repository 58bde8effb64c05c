import { beforeEach, expect, test } from 'vitest';
import type { Player as Account } from '../server/world/player';
import { type Player, wealthyPlayer } from './player';

let player: Player;
/** What the game server knows of the player, who has 40 favor points. */
let account: Account;

beforeEach(async () => {
  [player, account] = await wealthyPlayer();
});

const find = (selector: string, options?: { hasText: string | RegExp }) =>
  player.page.locator(selector, options).filter({ visible: true });

test('each crate and each loyal offer is paid once, and remembered, whatever becomes of the answers', async () => {
  await player.signIn();
  await player.tap('Shop');
  await player.tap('Crates');
  player.spoil('buy_crate', { delay: 1500 });
  const novice = find('.crate', { hasText: 'Novice' }).locator('.buy-crate').first();
  await player.press(novice);
  await novice.click({ force: true });
  await player.sees('Congratulations!');
  player.spoil('buy_crate', { cut: true });
  await player.press(find('.stage .buy-crate').first());
  await player.hearOfLoss();
  player.spoil('buy_crate', { status: 503 });
  await player.press(find('.stage .buy-crate').first());
  await player.hearOfLoss();
  await player.press(find('.alert-close'));
  await player.press(find('#crates_history_header'));
  await expect.poll(() => find('.open-crate-history').count()).toBe(2);
  await player.press(find('.buy-crate', { hasText: '60' }));
  await player.page.getByText('You need 30 more.').waitFor();
  await player.tap('Continue');
  expect([account.favorPoints, account.loyaltyPoints]).toEqual([40 - 2 * 5, 10]);

  await player.tap('Loyalty');
  await player.sees('10 Loyalty Points');
  player.spoil('do_item_buy_new', { cut: true });
  await player.press(find('.item-action').first());
  await player.hearOfLoss();
  await find('#shop_loyalty_available_text', { hasText: /^0$/ }).waitFor();
  expect(account.loyaltyPoints).toBe(0);
  expect(player.complaintsOfGame()).toEqual([]);
});

test('each chest is opened once and improved once, and the page counts what is left', async () => {
  account.lootChests = 4;
  await player.signIn();
  await player.tap('Shop');
  await player.tap('Loot');
  const open = find('.open-chest').first();
  player.spoil('open_loot_chest', { delay: 1500 });
  await player.press(open);
  await open.click({ force: true });
  await player.tap('Reveal All');
  await player.tap('Ok, got it');
  await player.sees('(3)');
  player.spoil('open_loot_chest', { cut: true });
  await player.press(open);
  await player.hearOfLoss();
  await player.sees('(2)');
  player.spoil('upgrade_loot_chest', { cut: true });
  await player.press(find('.upgrade-chest'));
  await player.hearOfLoss();
  await player.sees('Lvl. 2');
  player.spoil('open_loot_chest', { status: 503 });
  await player.press(open);
  await player.hearOfLoss();
  expect(await find('.lc-history-content-title').count()).toBe(2);
  // A chest may hold favor points. Loyalty points come only with those that are spent.
  expect([account.lootChests, account.loyaltyPoints]).toEqual([2, 5]);
  expect(player.complaintsOfGame()).toEqual([]);
});

test("today's reward is had once, and another wish waits for it", async () => {
  // As on the first visit of the day.
  await player.page.evaluate(() => localStorage.removeItem('daily_reward_modal_shown_ts'));
  await player.signIn();
  const choose = async (wish: string) => {
    await player.press(find('#filter_header'));
    await player.press(find(`[data-key="${wish}"]`));
  };
  await choose('energy');
  await player.sees('Collect your Daily Reward before changing your preference.');
  await player.tap('Ok, got it');
  player.spoil('collect_daily_rewards', { status: 503 });
  await player.press(find('#collect_daily_reward'));
  await player.hearOfLoss();
  player.spoil('collect_daily_rewards', { delay: 1500 });
  await player.press(find('#collect_daily_reward'));
  await player.page.locator('#collect_daily_reward').click({ force: true });
  await player.press(find('.prize.down'));
  await player.tap('Ok, got it');
  await find('.chosen.collected').waitFor();

  await choose('energy');
  player.spoil('update_daily_reward_preference', { cut: true });
  await player.tap('Confirm');
  await player.hearOfLoss();
  await player.tap('Cancel');
  await find('#filter_header_state', { hasText: 'Energy' }).waitFor();
  await player.press(find('.alert-close'));
  await player.sees('Currently in:');
  expect(player.server.traffic.received.filter(({ path }) => path.startsWith('collect_daily'))).toHaveLength(2);
  expect(player.complaintsOfGame()).toEqual([]);
});

test('a tier of the battle pass is unlocked once, and each reward had once', async () => {
  await player.signIn();
  await player.press(find('#bb_home_battle_pass'));
  player.spoil('unlock_battle_pass_tier', { cut: true });
  await player.press(find('.next-tier'));
  await player.press(find('.bp-unlock-tier'));
  await player.hearOfLoss();
  await player.sees('Current Reward Tier: 2 of 20');
  expect(account.favorPoints).toBe(40 - 15);

  const [regular, premium] = [find('#battle_pass_row_tier_1 .regular'), find('#battle_pass_row_tier_1 .premium')];
  player.spoil('collect_battle_pass_tier', { cut: true });
  await player.press(regular.getByText('Collect'));
  await player.hearOfLoss();
  await regular.getByText('Reward Collected!').waitFor();
  player.spoil('collect_battle_pass_tier', { delay: 1500 });
  await player.press(premium.getByText('Collect'));
  await premium.getByText('Collect').click({ force: true });
  await player.sees('You have earned 5 FP!');
  await player.tap('Continue');
  expect([account.cash, account.favorPoints]).toEqual([1000 + 250, 40 - 15 + 5]);
  await player.press(find('#bp_back'));
  await player.sees('Currently in:');
  expect(player.complaintsOfGame()).toEqual([]);
});
