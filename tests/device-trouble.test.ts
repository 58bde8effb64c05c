import { expect } from 'vitest';
import { test } from './player';

test('what is bought while the network is away comes once it is back', async ({ wealthyPlayer }) => {
  const [player, account] = await wealthyPlayer();
  account.energy.spend(account.energy.value());
  await player.signIn();
  await player.tap('Adventures');
  await player.startQuest('Mend the Nets');
  await player.sees('Out of Energy!');
  await player.context.setOffline(true);
  // By now the card that waits for the connection may lie over the button.
  await player.button('Refill Energy 10 FP').dispatchEvent('click');
  await player.sees('An internet connection is required');
  await player.context.setOffline(false);
  await player.tap('Do Adventure');
  await player.sees('More net than hole again.');
  expect(account.favorPoints).toBe(40 - 10);
  expect(player.complaintsOfGame()).toEqual([]);
});

test('with the storage full the player plays on, and signs in again at the next start', async ({ wealthyPlayer }) => {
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
  expect(player.complaints).toEqual([]);
});

test('a start that loses the network goes on by itself once it is back', async ({ newPlayer }) => {
  const player = await newPlayer();
  const { context, server } = player;
  await player.open();
  await player.signIn();
  await player.sees('Currently in:');
  for (const path of ['load_user/', 'load_home_new/', 'get_carousel_data/']) {
    let lose = () => {};
    const delay = new Promise<void>((resolve) => {
      lose = resolve;
    });
    const asked = server.traffic.disturb(path, { delay, cut: true });
    await player.page.reload();
    await asked;
    await context.setOffline(true);
    lose();
    await player.sees('An internet connection is required');
    await context.setOffline(false);
    await player.sees('Ends in');
  }
  expect(player.complaintsOfGame()).toEqual([]);
});

test('a tablet can be turned in the middle of a fight', async ({ newPlayer }) => {
  const player = await newPlayer();
  await player.openOn(768, 1024);
  await player.signIn();
  await player.tap('Battle chieftains');
  await player.press('.attack-user-action');
  await player.sees('Your Attack Strength was');
  // Numbers over the header show for a moment, and stay where it was.
  await player.page.waitForFunction(() => !document.querySelector('.bb_header_display_mod'));
  await player.putOn(1024, 768);
  await player.page.waitForFunction(() => window.innerHeight > 560);
  await player.look();
  await player.putOn(768, 1024);
  await player.page.waitForFunction(() => window.innerWidth < 430);
  await player.look();
  expect(player.complaints).toEqual([]);
});

test('a keyboard leaves the field in sight that it is for', async ({ newPlayer }) => {
  const player = await newPlayer();
  await player.openOn(360, 640);
  await player.signIn();
  await player.tap('More');
  await player.tap('FAQ/Support');
  await player.press('textarea');
  await player.putOn(360, 640, 330);
  await player.page.waitForFunction(() => {
    const { bottom = Number.NaN } = document.activeElement?.getBoundingClientRect() ?? {};
    return window.innerHeight < 300 && bottom < window.innerHeight + 1;
  });
  expect(player.complaints).toEqual([]);
});
