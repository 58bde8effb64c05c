import { expect } from 'vitest';
import { test } from './player';

test('starting and attacking a boss is paid once, even if answers get lost', async ({ wealthyPlayer }) => {
  const [player, account] = await wealthyPlayer();
  const { page } = player;
  // Keep the player weak, so that the first boss survives two attacks.
  account.attack = 16;
  await player.signIn();
  await player.tap('Battle bosses');
  await player.sees('Troll, Freshly Robbed');

  const boss = page.locator('.boss-entry', { hasText: 'The One That Got Away' });
  for (const trouble of [{ status: 503 }, { cut: true }]) {
    player.disturb('do_start_boss_new', trouble);
    await player.press(boss.getByText('Start'));
    await player.dismissLostAnswer();
  }
  // The second request has started the battle, although its answer got lost.
  await player.press(boss.getByText('Battle'));
  await player.tap('Select');

  const attack = page.locator('.bb_boss_attack');
  const health = page.locator('#hp_boss_qty');
  player.disturb('do_attack_boss_new', { status: 503 });
  await player.press(attack);
  await player.dismissLostAnswer();
  expect([await health.innerText(), account.stamina.value()]).toEqual(['120 / 120', 5]);
  player.disturb('do_attack_boss_new', { cut: true });
  await player.press(attack);
  await player.dismissLostAnswer();
  await health.filter({ hasNotText: '120 / 120' }).waitFor();
  await player.pressTwice(attack, 'do_attack_boss_new');
  await player.sees('You dealt');
  expect(account.stamina.value()).toBe(3);

  account.attack = 500;
  await player.press(attack);
  await page.getByText('Collect Rewards').waitFor();
  const before = account.cash;
  for (const trouble of [{ status: 503 }, { cut: true }]) {
    player.disturb('do_collect_boss_new', trouble);
    await player.tap('Collect Rewards');
    await player.dismissLostAnswer();
  }
  await player.sees('You killed this boss!');
  await player.sees('1,300 coins');
  expect([account.cash, account.items.tooth]).toEqual([before + 1300, 1]);

  await player.press('#bb_boss_back_to_list');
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
  expect(player.gameProblems()).toEqual([]);
});
