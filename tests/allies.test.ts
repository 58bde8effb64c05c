import { expect } from 'vitest';
import { type Player, test } from './player';

test('two players become allies and do each other good', async ({ newPlayer }) => {
  const kari = await newPlayer();
  const leif = await newPlayer(undefined, undefined, kari);
  await signIn(kari, 'kari@example.com');
  await signIn(leif, 'leif@example.com');

  await leif.press('#nav_clan');
  await leif.tap('Input Code');
  await leif.page.locator('#invite_code').fill('KARI1013');
  await leif.tap('Submit');
  await leif.sees('Invite Sent!');
  await leif.press('.bb_close_inline_card_no_redir');

  await kari.press('#nav_clan');
  await kari.press('.show-captains');
  await kari.press('#bb_add_to_inner_circle');
  await kari.press(member(kari, 'Leif').getByText('Add to Inner Circle'));
  await kari.press(member(kari, 'Leif').locator('.bb_send_boost').first());
  await kari.sees('Boosts Sent');
  await kari.press(member(kari, 'Leif').locator('.bb_send_gift'));
  await kari.press(kari.page.locator('.share_gift', { hasText: 'Walrus-Hide Rope' }));
  await kari.sees('Gift Sent!');

  await leif.press('#nav_home');
  await leif.tap('Send gifts');
  await leif.press(leif.page.locator('.gift', { hasText: 'Kari' }).getByText('Accept'));
  await leif.sees('You have received the Walrus-Hide Rope');
  await leif.press('#nav_home');
  await leif.tap('Adventures');
  await leif.startQuest('Mend the Nets');
  await leif.tap('Ask for Help');
  await leif.look();

  await kari.press('#nav_news');
  await kari.press(kari.page.locator('.feed-entry', { hasText: 'Leif' }).getByText('Help'));
  await kari.look();
  expect([...kari.complaints, ...leif.complaints]).toEqual([]);
});

async function signIn(player: Player, email: string): Promise<void> {
  await player.open();
  await player.signIn(email);
  await player.sees('Currently in: Home Fjord');
}

const member = ({ page }: Player, name: string) => page.locator('.clan-member', { hasText: name });
