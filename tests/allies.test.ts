import { expect } from 'vitest';
import { raidOfWeek } from '../server/bosses/bosses';
import { KEYS, raidKeysOf } from '../server/bosses/raids/keys';
import { arenas } from '../server/event-battles/arena/arena';
import { startPhase } from '../server/event-battles/clock';
import { befriend } from '../server/world/allies';
import { now } from '../server/world/clock';
import type { Player as Account } from '../server/world/player';
import { type Player, test } from './player';

test('two players become allies, and exchange boosts, gifts and help', async ({ newPlayer }) => {
  const [kari, leif] = await meet(newPlayer);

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
  await leif.sees('Drink What You Are Given');
  await leif.press('#inline_card_container .alert-close');
  await leif.press('#social_modal_wrapper .alert-close');

  await kari.press('#nav_news');
  await kari.press(row(kari, 'Leif').getByText('Help'));
  await kari.checkLayout();
  await leif.press('#nav_news');
  await leif.press('.home-show-activity');
  await leif.sees('Kari has helped you: Mend the Nets.');
  expect([...kari.problems, ...leif.problems]).toEqual([]);
});

test('two allies share a guild, chat, private messages and a raid', async ({ newPlayer }) => {
  const [kari, leif] = await meet(newPlayer);
  befriend(accountOf(kari, 'Kari'), accountOf(kari, 'Leif'));

  await kari.tap('Join a Guild');
  await kari.tap('Create');
  await kari.page.locator('#faction_name').fill('Oars of Odd');
  await kari.page.locator('#faction_tag').fill('ODD');
  await kari.press('#recruit_switch');
  await kari.tap('Create Guild');
  await kari.tap('Success!');
  await leif.press('#nav_news');
  await leif.tap('Oars of Odd');
  await leif.tap('Join Guild');
  await leif.press('.bb_auto_join_faction_confirm');
  await leif.sees('Welcome to Oars of Odd!');
  await leif.press('.alert-close');
  await kari.tap('Members');
  await kari.sees('Leif');

  for (const player of [kari, leif]) {
    await player.press('#chat_footer_contents');
    await player.tap('World');
    await player.tap('Guild');
  }
  await say(kari, 'Is anybody here?');
  await leif.find('.bubble', { hasText: 'Is anybody here?' }).waitFor();
  await say(leif, 'Only me.');
  await kari.press(kari.find('.bubble', { hasText: 'Only me.' }).locator('.face'));
  await kari.tap('Message');
  await say(kari, 'Bring your axe.');
  await kari.find('.letter.sealed').waitFor();
  await leif.press('#messages');
  await leif.sees('Bring your axe.');
  for (const player of [kari, leif]) await player.press('#chat_close_button');

  raidKeysOf(accountOf(kari, 'Kari')).keys = KEYS.map(() => 1);
  await kari.press('#nav_home');
  await kari.tap('Battle bosses');
  await kari.press('[data-type="raid"]');
  await kari.tap('Ok, I got it');
  await kari.tap('Start');
  await kari.tap('Select');
  await kari.tap('Share');
  await kari.press('#raid_share_public_toggle');
  await kari.tap('Guild Chat');
  await kari.sees('Boss Shared!');
  await leif.press('#nav_home');
  await leif.press('#chat_footer_contents');
  await leif.press(leif.find('.bubble').getByText(raidOfWeek().name));
  await leif.tap('Select');
  await leif.press('.bb_boss_attack');
  await leif.sees('health dmg!');
  await kari.tap('Activity');
  await kari.find('#boss_battle_overlay li', { hasText: 'Leif' }).waitFor();
  await leif.press('#boss_response_results');
  await leif.tap('Back');
  await leif.press('#chat_close_button');
  await leif.sees('Currently in: Home Fjord');
  expect([...kari.problems, ...leif.problems]).toEqual([]);
});

test('two players attack each other, help each other in a minigame, and fight in the arena', async ({ newPlayer }) => {
  const [kari, leif] = await meet(newPlayer);
  const { world } = kari.server;
  const notice = leif.page.getByText('when Kari attacked you').waitFor();
  await kari.tap('Battle chieftains');
  await kari.press(row(kari, 'Leif').getByText('Attack'));
  await notice;
  await leif.press('#nav_news');
  await leif.press('.home-show-activity');
  await leif.press(row(leif, 'Kari'));
  await leif.tap('Attack Player');
  await leif.sees('BATTLE BREAKDOWN');
  await kari.tap('Back');
  await kari.press('#nav_news');
  await kari.press('.home-show-activity');
  await row(kari, 'Leif').getByText('coins').waitFor();

  befriend(accountOf(kari, 'Kari'), accountOf(kari, 'Leif'));
  await leif.tap('Back');
  await leif.press('#nav_home');
  await leif.press('#bb_home_minigame');
  await leif.tap('PLAY GAME!');
  await leif.tap('OK, got it!');
  await leif.tap('Share');
  await leif.tap('Share in Social Feed');
  await leif.press('.alert-close');
  await kari.press('#nav_news');
  await kari.press(kari.find('li', { hasText: 'Nine Doors' }).getByText('Help'));
  await kari.sees('one more key.');
  await kari.tap('Continue');
  await leif.tap('Activity');
  await leif.sees('brought you one more key');
  for (let steps = 0; steps < 2; steps++) await leif.press('#minigame_header_back');

  startPhase(world, 'join');
  for (const [player, alias] of [
    [kari, 'The Polite Axe'],
    [leif, 'The Rude Oar'],
  ] as const) {
    await player.press('#nav_home');
    await player.press('#bb_home_battle_arena');
    await player.tap('Join Now');
    await player.press('.ba_join_char');
    await player.page.locator('#arena_nickname').fill(alias);
    await player.press('#battle_arena_join_button');
    await player.tap('Ok, got it');
    await player.press('.war-back');
  }
  arenas(world).current.starts = now();
  for (const player of [kari, leif]) await player.press('#bb_home_battle_arena');
  await kari.press(kari.find('*:has(> .bb_fw_attack_target)', { hasText: 'The Rude Oar' }).getByText('Attack'));
  await kari.find('#fw_response_results_container').waitFor();
  await leif.tap('Feed');
  await leif.sees('attacked');
  expect([...kari.problems, ...leif.problems]).toEqual([]);
});

/** Signs two players in on the same server. */
async function meet(newPlayer: (...options: [undefined?, undefined?, Player?]) => Promise<Player>) {
  const kari = await newPlayer();
  const leif = await newPlayer(undefined, undefined, kari);
  await Promise.all([signIn(kari, 'kari@example.com'), signIn(leif, 'leif@example.com')]);
  return [kari, leif] as const;
}

async function signIn(player: Player, email: string): Promise<void> {
  await player.open();
  await player.signIn(email);
  await player.sees('Currently in: Home Fjord');
}

async function say(player: Player, text: string): Promise<void> {
  await player.page.getByPlaceholder('Type message here.').fill(text);
  await player.tap('Send');
}

const accountOf = ({ server }: Player, name: string) =>
  [...server.world.players.values()].find((account) => account.name === name) as Account;

const row = ({ page }: Player, name: string) => page.locator('li', { hasText: name }).filter({ visible: true }).first();
