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
