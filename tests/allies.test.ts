import { expect } from 'vitest';
import { type Player, test } from './player';

test('two players become allies and do each other good', async ({ newPlayer }) => {
  const kari = await newPlayer();
  const leif = await newPlayer(undefined, undefined, kari);
  await signIn(kari, 'kari@example.com');
  await signIn(leif, 'leif@example.com');

  await kari.press('#nav_clan');
  await kari.press(row(kari, 'Leif').getByText('Invite'));
  await kari.sees('Invite Sent!');
  await leif.press('#header_alerts');
  await leif.press(row(leif, 'Kari').getByText('Accept'));
  await leif.sees('Invite Accepted');

  await kari.press('.show-captains');
  await kari.press('#bb_add_to_inner_circle');
  await kari.press(row(kari, 'Leif').getByText('Add to Inner Circle'));
  await kari.press(row(kari, 'Leif').locator('.bb_send_boost').first());
  await kari.sees('Boosts Sent');
  await kari.press(row(kari, 'Leif').locator('.bb_send_gift'));
  await kari.press(kari.page.locator('.share_gift', { hasText: 'Walrus-Hide Rope' }));
  await kari.sees('Gift Sent!');

  await leif.press('#nav_home');
  await leif.tap('Send gifts');
  await leif.press(row(leif, 'Kari').getByText('Accept'));
  await leif.sees('You have received the Walrus-Hide Rope');

  await leif.press('#nav_home');
  await leif.tap('Adventures');
  await leif.startQuest('Mend the Nets');
  await leif.tap('Ask for Help');
  await leif.tap('Go Back');
  await leif.press('#header_alerts');
  await leif.press(row(leif, 'Kari').getByText('Accept'));
  await leif.sees('Boost Received');
  await leif.press('#nav_home');
  await leif.tap('Send boosts');
  await leif.tap('Use Boosts');
  await leif.press(leif.page.locator('.boost-row', { hasText: 'Kari' }).getByText('Use'));
  await leif.sees('Energy Boost used');
  await leif.press('#social_modal_wrapper .alert-close');
  await leif.sees('Drink What You Are Given');
  await leif.press('#inline_card_container .alert-close');

  await kari.press('#nav_news');
  await kari.press(row(kari, 'Leif').getByText('Help'));
  await kari.look();
  await leif.press('#nav_news');
  await leif.press('.home-show-activity');
  await leif.sees('Kari has helped you: Mend the Nets.');
  expect([...kari.complaints, ...leif.complaints]).toEqual([]);
});

async function signIn(player: Player, email: string): Promise<void> {
  await player.open();
  await player.signIn(email);
  await player.sees('Currently in: Home Fjord');
}

const row = ({ page }: Player, name: string) => page.locator('li', { hasText: name }).filter({ visible: true }).first();
