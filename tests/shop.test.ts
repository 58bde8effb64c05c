import { expect, test } from 'vitest';
import { wealthyPlayer } from './player';

test('what is bought and sold is paid once, whatever becomes of the answers', async () => {
  const [player, account] = await wealthyPlayer();
  const { page, server } = player;
  const axe = page.locator('.ware', { hasText: 'Bearded Axe' });
  const buy = axe.locator('.item-action');
  const hearOfLoss = async () => {
    await page.getByText('The answer got lost').waitFor();
    await player.tap('Continue');
  };
  await player.signIn();
  await player.tap('Inventory');
  await player.sees('0 / 100');

  server.traffic.disturb('do_item_buy_new', { delay: 1500 });
  await player.press(buy);
  await buy.click({ force: true });
  await player.sees('Bought: Bearded Axe');
  await player.tap('Continue');
  server.traffic.disturb('do_item_buy_new', { cut: true });
  await player.press(buy);
  await hearOfLoss();
  await player.sees('2 / 100');
  server.traffic.disturb('do_item_remove', { status: 503 });
  await player.press(axe.locator('.item-remove'));
  await hearOfLoss();
  expect([account.items, account.cash]).toEqual([{ axe: 2 }, 1000 - 2 * 200]);

  await player.press(axe.locator('.item-remove'));
  await player.sees('Sold: Bearded Axe for 100 gold');
  await player.tap('Continue');
  await player.press(page.locator('.ware', { hasText: 'Cousin with an Oar' }).locator('.item-action'));
  await player.sees('Go to Empire');
  await player.tap('Close');
  await player.press(axe.locator('.slot'));
  await player.sees('Item Strength');
  await player.press(page.locator('#inventory_item_info_buy_item'));
  await player.sees('+1');
  expect([account.items, account.cash]).toEqual([{ axe: 2 }, 1000 - 2 * 200 + 100 - 200]);
  await player.tap('Arm Item');
  await player.sees('Autofill Loadout');
  expect(player.complaintsOfGame()).toEqual([]);
});

test('a reward of the battle pass is had once, and a tier unlocked once, whatever becomes of the answers', async () => {
  const [player, account] = await wealthyPlayer();
  const { page, server } = player;
  const hearOfLoss = async () => {
    await page.getByText('The answer got lost').waitFor();
    await player.tap('Continue');
  };
  await player.signIn();
  await player.press(page.locator('#bb_home_battle_pass'));
  server.traffic.disturb('unlock_battle_pass_tier', { cut: true });
  await player.press(page.locator('.next-tier'));
  await player.press(page.locator('.bp-unlock-tier'));
  await hearOfLoss();
  await player.sees('Current Reward Tier: 2 of 20');
  expect(account.favorPoints).toBe(40 - 15);

  const reward = page.locator('#battle_pass_row_tier_1 .regular');
  server.traffic.disturb('collect_battle_pass_tier', { cut: true });
  await player.press(reward.getByText('Collect'));
  await hearOfLoss();
  await reward.getByText('Reward Collected!').waitFor();
  expect(account.cash).toBe(1000 + 250);
  await player.press(page.locator('#bp_back'));
  await player.sees('Currently in:');
  expect(player.complaintsOfGame()).toEqual([]);
});
