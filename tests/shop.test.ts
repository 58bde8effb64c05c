import { expect } from 'vitest';
import { test } from './player';

test('items are bought and sold once, even if answers get lost', async ({ wealthyPlayer }) => {
  const [player, account] = await wealthyPlayer();
  const { page } = player;
  const axe = page.locator('.ware', { hasText: 'Bearded Axe' });
  const buy = axe.locator('.item-action');
  await player.signIn();
  await player.tap('Inventory');
  await player.sees('0 / 100');

  await player.pressTwice(buy, 'do_item_buy_new');
  await player.sees('Bought: Bearded Axe');
  await player.tap('Continue');
  player.disturb('do_item_buy_new', { cut: true });
  await player.press(buy);
  await player.dismissLostAnswer();
  await player.sees('2 / 100');
  player.disturb('do_item_remove', { status: 503 });
  await player.press(axe.locator('.item-remove'));
  await player.dismissLostAnswer();
  expect([account.items, account.cash]).toEqual([{ axe: 2 }, 1000 - 2 * 200]);

  await player.press(axe.locator('.item-remove'));
  await player.sees('Sold: Bearded Axe for 100 coins');
  await player.tap('Continue');
  await player.press(page.locator('.ware', { hasText: 'Cousin with an Oar' }).locator('.item-action'));
  await player.sees('Go to Empire');
  await player.tap('Close');
  await player.press(axe.locator('.slot'));
  await player.sees('Item Strength');
  await player.press('#inventory_item_info_buy_item');
  await player.sees('+1');
  expect([account.items, account.cash]).toEqual([{ axe: 2 }, 1000 - 2 * 200 + 100 - 200]);
  await player.tap('Arm Item');
  await player.sees('Autofill Loadout');
  expect(player.gameProblems()).toEqual([]);
});

test('land is bought and upgraded once, and the page is up to date, even if answers get lost', async ({
  wealthyPlayer,
}) => {
  const [player, account] = await wealthyPlayer();
  const { page } = player;
  const farm = page.locator('.ware', { hasText: 'Goat Farm' });
  const buy = farm.locator('.land-action');
  const seesFarm = (text: string) => farm.getByText(text).waitFor();
  await player.signIn();
  await player.press('#bb_home_land');

  await player.pressTwice(buy, 'do_land_buy_new');
  await player.sees('Bought: Goat Farm');
  await player.tap('Continue');
  player.disturb('do_land_buy_new', { cut: true });
  await player.press(buy);
  await player.dismissLostAnswer();
  await seesFarm('x2');
  await player.press(buy);
  await page.getByText('NOT ENOUGH GOLD!').waitFor();
  await player.tap('Continue');
  expect(account.cash).toBe(1000 - 2 * 500);

  const improve = async () => {
    await player.press(farm.locator('.land-upgrade-cost'));
    await player.press('#bb_quick_upgrade');
  };
  player.disturb('do_land_quick_upgrade', { status: 503 });
  await improve();
  await player.dismissLostAnswer();
  await seesFarm('+30');
  player.disturb('do_land_quick_upgrade', { cut: true });
  await improve();
  await player.dismissLostAnswer();
  await seesFarm('+45');
  expect(account.favorPoints).toBe(40 - 5);

  player.disturb('do_location_new', { delay: 1500 });
  await player.press(page.locator('.place', { hasText: 'Frost Bay' }));
  await player.sees('Ice Cellar');
  await player.press('#header_back');
  await player.sees('Currently in: Home Fjord');
  expect(player.gameProblems()).toEqual([]);
});

test('deposits and withdrawals are made once, even if answers get lost', async ({ wealthyPlayer }) => {
  const [player, account] = await wealthyPlayer();
  const { page } = player;
  const seesBalance = (text: RegExp) => page.locator('#user_bank_balance', { hasText: text }).waitFor();
  await player.signIn();
  await player.press('#hoard_header_button');
  await player.tap('Hoard');

  const deposit = player.holdAnswer('do_deposit');
  await page.locator('#deposit_amount').fill('$500');
  await player.press('.deposit-action');
  await page.locator('.deposit-all-action').click({ force: true });
  deposit();
  await seesBalance(/^450$/);
  player.disturb('do_withdraw_all', { cut: true });
  await player.press('.withdraw-all-action');
  await player.dismissLostAnswer();
  await seesBalance(/^0$/);
  player.disturb('do_deposit_all', { status: 503 });
  await player.press('.deposit-all-action');
  await player.dismissLostAnswer();
  expect([account.cash, account.bank]).toEqual([950, 0]);
  expect(player.gameProblems()).toEqual([]);
});
