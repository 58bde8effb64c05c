import { expect } from 'vitest';
import { type Player, test } from './player';

test.for([
  ['is an error', { status: 503 }],
  ['is cut off', { cut: true }],
  ['is a page of the network', { text: '<h1>Sign in to this network</h1>' }],
] as const)(
  'when an answer %s, the player sees a notice, continues, and pays once',
  async ([, trouble], { wealthyPlayer }) => {
    const [player, account] = await wealthyPlayer();
    const disturb = (path: string) => player.disturb(path, trouble);

    disturb('load_user');
    await player.signIn();
    await recover(player);
    disturb('load_quest');
    await player.page.reload();
    await player.tap('Adventures');
    await recover(player);

    await player.startQuest('Chase Off the Seal');
    disturb('do_quest_buy');
    await player.tap('Buy all items');
    await recover(player);
    await doQuest(player, 'Chase Off the Seal', 'It left, but on its own terms.', 'Buy all items');
    expect(account.cash).toBe(1000 - 60 + 47);
    await player.tap('Go Back');

    account.energy.spend(account.energy.value());
    await player.startQuest('Mend the Nets');
    disturb('do_offer_accept');
    await player.tap('Refill Energy 10 FP');
    await recover(player);
    await doQuest(player, 'Mend the Nets', 'More net than hole again.', 'Refill Energy 10 FP', 'Do Adventure');
    expect(account.favorPoints).toBe(40 - 10);
    expect(player.gameProblems()).toEqual([]);
  },
);

/** Starts an adventure. If the player lacks items or energy, buys them first with these taps. */
async function doQuest(
  player: Player,
  name: string,
  outcome: string,
  ...purchase: [string, ...string[]]
): Promise<void> {
  await player.startQuest(name);
  const offer = player.button(purchase[0]);
  await offer.or(player.page.getByText(outcome)).first().waitFor();
  if (await offer.isVisible()) for (const label of purchase) await player.tap(label);
  await player.sees(outcome);
}

/** Closes the message about the lost answer and returns to the adventures. */
async function recover(player: Player): Promise<void> {
  const reload = player.button('Reload');
  await reload.or(player.button('Continue')).first().waitFor();
  if (await reload.isVisible()) {
    await player.press(reload);
    await player.tap('Adventures');
    // Wait for the list, so that the next disturbed answer isn't the list's own.
    await player.sees('Mend the Nets');
  } else {
    await player.tap('Continue');
    const back = player.button('Go Back');
    if (await back.isVisible()) await player.press(back);
  }
}
