import { expect } from 'vitest';
import type { DeviceTarget } from '../server/device';
import { HIGH_ROLLER } from '../server/minigames/high-roller';
import { newestAccount, type Player, test } from './player';

/** Taps a button of a minigame, after closing cards such as that of a new level. */
async function pressInGame(player: Player, button: string): Promise<void> {
  const card = player.page.locator('#card_container, #inline_card_container');
  while (await card.first().isVisible())
    await player.press(card.locator('.alert-close, .button:not(#bb_buy_keys_inline_card)').first());
  await player.press(button);
}

const openDoor = (player: Player, door: number): Promise<void> => pressInGame(player, `#target_area_${door}`);

test.for<[string, DeviceTarget | undefined]>([
  ['the web', undefined],
  ['Android', 'android'],
])('on %s a player opens all doors of the calendar, even if answers get lost', async ([, device], { newPlayer }) => {
  const player = await newPlayer(device);
  await player.open();
  await player.signIn();
  const account = newestAccount(player.server.world);
  const moves = () => player.server.traffic.received.filter(({ path }) => path.startsWith('do_minigame_shoot')).length;
  await player.press('#bb_home_minigame');
  await player.tap('PLAY GAME!');
  await player.tap('OK, got it!');

  await player.pressTwice('#target_area_1', 'do_minigame_shoot_target');
  await player.sees('Behind Door 1:');
  expect(moves()).toBe(1);
  player.disturb('do_minigame_shoot_target', { cut: true });
  await openDoor(player, 2);
  await player.dismissLostAnswer();
  await player.find('#target_area_2.open').waitFor();
  player.disturb('do_minigame_shoot_target', { status: 503 });
  await openDoor(player, 3);
  await player.dismissLostAnswer();
  for (const door of [3, 4]) {
    await openDoor(player, door);
    await player.sees(`Behind Door ${door}:`);
  }

  await openDoor(player, 5);
  await player.tap('Buy more keys');
  await player.press('#key_purchase_qty_plus');
  player.disturb('do_minigame_buyshots', { cut: true });
  const before = account.favorPoints;
  await player.press('#minigame_buy_shots_action');
  await player.dismissLostAnswer();
  expect(account.favorPoints).toBe(before - 12);
  for (const door of [5, 6, 7, 8]) {
    await openDoor(player, door);
    await player.sees(`Behind Door ${door}:`);
  }
  player.disturb('do_minigame_shoot_target', { cut: true });
  await openDoor(player, 9);
  await player.dismissLostAnswer();
  await player.tap('Go Back');
  await player.sees('9 of 9');
  expect(account.items.feather).toBe(1);
  expect(player.gameProblems()).toEqual([]);
});

test('a player wins the card game, and pays no chips for lost answers or second taps', async ({ newPlayer }) => {
  const player = await newPlayer();
  await player.open();
  await player.signIn();
  const account = newestAccount(player.server.world);
  const { stock, feed } = HIGH_ROLLER.stateOf(account);
  stock.add(30);
  await player.press('#bb_home_minigame');
  await player.press('li:has(.icon-chip) .minigame-play');
  await player.tap('OK, got it!');

  const [deal, high, low] = ['deal', 'high', 'low'].map((name) => `#highroller_${name}_card_button`) as Buttons;
  const turned = player.find('#highroller_dealer_card:not(.down) .corner');
  player.disturb('deal_card', { status: 503 });
  await player.press(deal);
  await player.dismissLostAnswer();
  await player.press(deal);
  await turned.first().waitFor();
  player.disturb('deal_card', { cut: true });
  await player.press(high);
  await player.dismissLostAnswer();
  expect(feed).toHaveLength(1);

  const again = player.find('#highroller_reset_button');
  while (!(await again.isVisible())) {
    await pressInGame(player, deal);
    await turned.first().waitFor();
    const isHigh = /^([7-9]|10|[JQKA])/.test(await turned.first().innerText());
    const hands = feed.length;
    await player.pressTwice(isHigh ? low : high, 'deal_card');
    await player.find('#highroller_result .phase').waitFor();
    expect(feed).toHaveLength(hands + 1);
    // After each hand, the first tap only clears the table.
    if (!(await again.isVisible())) await pressInGame(player, deal);
  }
  const draws = feed.filter((line) => line.startsWith('Draw')).length;
  expect([stock.value(), account.items.ring]).toEqual([37 - feed.length + draws, 1]);
  await pressInGame(player, '#highroller_reset_button');
  await player.sees('0 of 5 wins');
  await player.press('#minigame_header_back');
  await player.sees('Chips Available');
  expect(player.gameProblems()).toEqual([]);
});
type Buttons = [deal: string, high: string, low: string];

test('a player buys arrows and hits all crows, even if answers get lost', async ({ newPlayer }) => {
  const player = await newPlayer('android');
  await player.open();
  await player.signIn();
  const account = newestAccount(player.server.world);
  const shoot = () => pressInGame(player, '#minigame-shoot-button');
  const shots = () => player.server.traffic.received.filter(({ path }) => path.startsWith('do_minigame_shoot')).length;
  await player.press('#bb_home_minigame');
  await player.press('li:has(.icon-arrow) .minigame-play');
  await player.tap('Start Game');
  await player.sees('They are in no hurry.');

  await player.pressTwice('#minigame-shoot-button', 'do_minigame_shoot');
  await player.sees('Hit!');
  expect(shots()).toBe(1);
  player.disturb('do_minigame_shoot', { cut: true });
  await shoot();
  await player.dismissLostAnswer();
  await player.sees('2 / 4');
  player.disturb('do_minigame_shoot', { status: 503 });
  await shoot();
  await player.dismissLostAnswer();
  await shoot();
  await player.sees('Missed');
  await shoot();
  await player.sees('Hit!');
  await shoot();
  await player.sees("You're out of arrows.");

  await player.press('.response-container .minigame-store-action');
  const before = account.favorPoints;
  player.disturb('do_minigame_buyshots', { cut: true });
  await player.press('.buy-shots-action');
  await player.dismissLostAnswer();
  expect(account.favorPoints).toBe(before - 3);
  await player.find('.clip > :not(.empty-slot)').waitFor();
  await shoot();
  await player.sees('Clear Payout!');
  expect(account.items.rune).toBe(1);
  await pressInGame(player, '.response-container .response-close');
  await player.page.evaluate(() => window.emulator.pressBack());
  await player.sees('Keys Available');
  expect(player.gameProblems()).toEqual([]);
});
