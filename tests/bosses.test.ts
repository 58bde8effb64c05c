import { expect, test } from 'vitest';
import { wealthyPlayer } from './player';

test('a boss is started, beaten and paid for once, whatever becomes of the answers', async () => {
  const [player, account] = await wealthyPlayer();
  const { page, server } = player;
  await player.signIn();
  await player.tap('Battle bosses');
  await player.sees('Troll, Freshly Robbed');
  const boss = page.locator('.boss-entry', { hasText: 'The One That Got Away' });
  await player.press(boss.getByText('Start'));
  await player.press(page.getByText('Power Attack', { exact: true }).last());
  await player.tap('Select');

  server.traffic.disturb('do_power_attack_boss_new', { delay: 1500 });
  const attack = page.locator('.bb_boss_attack');
  await player.press(attack);
  await attack.click({ force: true });
  await player.sees('You dealt');
  expect(account.stamina.value()).toBe(0);
  await player.press(page.locator('#bb_boss_back_to_list'));
  await player.sees('Troll, Freshly Robbed');
  await player.press(boss.getByText('Collect'));
  const before = account.cash;
  server.traffic.disturb('do_collect_boss_new', { cut: true });
  await player.tap('Collect Rewards');
  await page.getByText('The answer got lost').waitFor();
  expect(account.cash).toBeGreaterThan(before);
  await player.tap('Continue');

  await player.press(page.locator('#bb_boss_back_to_list'));
  for (const [tab, name] of [
    ['World Boss', 'Winter, in Person'],
    ['Ally Boss', 'You do not have any of these bosses available.'],
    ['Raid Boss', 'The Raid Shop is open!'],
  ] as const) {
    await player.press(page.locator('.boss-tab-bar > *', { hasText: tab }));
    await player.sees(name);
  }
  await player.tap('Ok, I got it');
  await player.sees('My Raid Stats');
  expect(player.complaintsOfGame()).toEqual([]);
});
