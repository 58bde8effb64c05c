import type { Locator } from 'playwright-core';
import { type Player, test } from './player';

test('tapping again before the answer arrives buys nothing twice', async ({ wealthyPlayer, expect }) => {
  const [player, account] = await wealthyPlayer();
  account.energy.spend(account.energy.value());
  await player.signIn();
  await player.tap('Adventures');
  await player.startQuest('Mend the Nets');
  const refill = player.holdAnswer('do_offer_accept');
  await tapAt(player, player.button('Refill Energy 10 FP'), 2, 450);
  await player.sees('Loading...');
  refill();
  await player.tap('Go Back');
  await player.startQuest('Chase Off the Seal');
  const purchase = player.holdAnswer('do_quest_buy');
  await tapAt(player, player.button('Buy all items'), 2, 450);
  await player.sees('Loading...');
  purchase();
  await player.sees('It left, but on its own terms.');
  expect([account.favorPoints, account.cash]).toEqual([40 - 10, 1000 - 60 + 47]);
  expect(player.problems).toEqual([]);
});

test('a quick second tap hits no button that has just appeared, but six taps do six adventures', async ({
  wealthyPlayer,
  expect,
}) => {
  const [player, account] = await wealthyPlayer();
  await player.signIn();
  await player.press('#chat_footer_contents');
  // When the chat closes, the alerts button appears where its close button was. The second tap must not open the alerts.
  await tapAt(player, player.find('#chat_close_button'), 2);
  await player.tap('Battle chieftains');
  await player.press('.hired_tip');
  await player.press('.bb_buy_generals');
  await player.sees('Hired Chieftains (3/12)');
  await tapAt(player, player.find('.bb_buy_generals'), 2);
  await player.sees('Hired Chieftains (6/12)');
  await player.press('.alert-close');

  await player.press('#nav_home');
  await player.tap('Adventures');
  await player.startQuest('Mend the Nets');
  const before = account.energy.value();
  await tapAt(player, player.find('#bb_quest_do_quest_again'), 6);
  await expect.poll(() => account.energy.value()).toBe(before - 6 * 2);
  expect([account.hired, player.problems]).toEqual([6, []]);
});

/**
 * Taps several times at the same spot, whatever is there by then. Gives each tap its intended timestamp, because a slow
 * machine sends them too late.
 */
async function tapAt(player: Player, button: Locator, times: number, pause = 150): Promise<void> {
  const { context, page } = player;
  await player.waitUntilTappable(button);
  const { x = 0, y = 0, width = 0, height = 0 } = (await button.boundingBox()) ?? {};
  const finger = await context.newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchEnd', at: number) => {
    const touchPoints = type === 'touchStart' ? [{ x: x + width / 2, y: y + height / 2 }] : [];
    return finger.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: at / 1000 });
  };
  const start = Date.now();
  for (let i = 0; i < times; i++) {
    await touch('touchStart', start + i * pause);
    await touch('touchEnd', start + i * pause);
    await page.waitForTimeout(pause);
  }
}
