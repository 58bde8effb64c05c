import { expect } from 'vitest';
import { test } from './player';

test('a purchase without a network is made when the network returns', async ({ wealthyPlayer }) => {
  const [player, account] = await wealthyPlayer();
  account.energy.spend(account.energy.value());
  await player.signIn();
  await player.tap('Adventures');
  await player.startQuest('Mend the Nets');
  await player.sees('Out of Energy!');
  await player.context.setOffline(true);
  // The card about the missing connection may already cover the button.
  await player.button('Refill Energy 10 FP').dispatchEvent('click');
  await player.sees('An internet connection is required');
  await player.context.setOffline(false);
  await player.tap('Do Adventure');
  await player.sees('More net than hole again.');
  expect(account.favorPoints).toBe(40 - 10);
  expect(player.gameProblems()).toEqual([]);
});

test('with a full storage the player can play, but has to sign in at each start', async ({ wealthyPlayer }) => {
  const [player, account] = await wealthyPlayer();
  await player.page.evaluate(() => {
    for (let size = 2 ** 22; size >= 1; ) {
      try {
        localStorage.setItem(`photo ${localStorage.length}`, '.'.repeat(size));
      } catch {
        size /= 2;
      }
    }
  });
  for (const times of [1, 2]) {
    await player.signIn();
    await player.tap('Adventures');
    await player.startQuest('Mend the Nets');
    await player.sees('More net than hole again.');
    expect(account.cash).toBe(1000 + 32 * times);
    await player.page.reload();
  }
  expect(player.problems).toEqual([]);
});

test('a start that loses the network continues automatically when it returns', async ({ newPlayer }) => {
  const player = await newPlayer();
  const { context, server } = player;
  await player.open();
  await player.signIn();
  await player.sees('Currently in:');
  for (const path of ['load_user/', 'load_home_new/', 'get_carousel_data/']) {
    let release = () => {};
    const delay = new Promise<void>((resolve) => {
      release = resolve;
    });
    const asked = server.traffic.disturb(path, { delay, cut: true });
    await player.page.reload();
    await asked;
    await context.setOffline(true);
    release();
    await player.sees('An internet connection is required');
    await context.setOffline(false);
    await player.sees('Ends in');
  }
  expect(player.gameProblems()).toEqual([]);
});

test('the layout survives turning a tablet during a fight', async ({ newPlayer }) => {
  const player = await newPlayer();
  await player.openAtSize(768, 1024);
  await player.signIn();
  await player.tap('Battle chieftains');
  await player.press('.attack-user-action');
  await player.sees('Your Attack Strength was');
  // Wait for the numbers over the header to disappear: they don't move with it.
  await player.page.waitForFunction(() => !document.querySelector('.bb_header_display_mod'));
  await player.resizeTo(1024, 768);
  await player.page.waitForFunction(() => window.innerHeight > 560);
  await player.checkLayout();
  await player.resizeTo(768, 1024);
  await player.page.waitForFunction(() => window.innerWidth < 430);
  await player.checkLayout();
  expect(player.problems).toEqual([]);
});

test('the field that the player types in stays visible above the keyboard', async ({ newPlayer }) => {
  const player = await newPlayer();
  await player.openAtSize(360, 640);
  await player.signIn();
  await player.tap('More');
  await player.tap('FAQ/Support');
  await player.press('textarea');
  await player.resizeTo(360, 640, 330);
  await player.page.waitForFunction(() => {
    const { bottom = Number.NaN } = document.activeElement?.getBoundingClientRect() ?? {};
    return window.innerHeight < 300 && bottom < window.innerHeight + 1;
  });
  expect(player.problems).toEqual([]);
});
