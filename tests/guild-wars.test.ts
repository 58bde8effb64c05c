import { expect } from 'vitest';
import { startPhase } from '../server/event-battles/clock';
import { guildWars } from '../server/event-battles/guilds/war';
import { now } from '../server/world/clock';
import { foundGuild, joinGuild } from '../server/world/guilds';
import { newestAccount, type Player, test } from './player';

test('two players fight together in a guild war and collect the rewards', async ({ wealthyPlayer, newPlayer }) => {
  const [player, account] = await wealthyPlayer();
  const { world } = player.server;
  const guild = foundGuild(world, account, { name: 'Oars of Odd', tag: 'ODD', flag: '' });
  startPhase(world, 'join');
  const { current: war } = guildWars(world);
  await player.signIn();
  await openWar(player, '#bb_faction_join_war');
  await player.sees('In War');
  await player.tap('View War');
  await player.sees('You are currently enrolled');
  await player.press('.war-back');
  await player.sees('In War');

  war.starts = now() + 3;
  await player.tap('View War');
  // The battle replaces the lobby automatically.
  await player.sees('Time Remaining');
  await player.press('.war-post');
  await player.pressTwice('.bb_fw_attack_target', 'do_attack_faction_war');
  await player.sees('Kill Reward');
  const band = war.bandOf(account);
  expect(band?.attacks).toBe(1);
  await player.pressTwice('#fw_heal_faction', 'do_heal_faction_war');
  await player.sees('Your Guild Is Healed');
  expect(band?.statsOf(account).heals).toBe(1);

  const friend = await newPlayer(undefined, undefined, player);
  await friend.open();
  await friend.signIn('ylva@example.com');
  await friend.sees('Currently in:');
  joinGuild(newestAccount(world), guild);
  await friend.press('#nav_home');
  await openWar(friend, '.bb_go_to_faction_war');
  await friend.press('#faction_war_armada');
  // Wait for the war's page, because the guild's page also has a tab with this name.
  await friend.sees('Your Perks');
  await friend.tap('Members');
  await friend.press(friend.find('tr', { hasText: account.name }).locator('.bb_fw_refill_target'));
  await friend.tap('Refill 67 Tokens for 4 FP');
  await friend.sees(`${account.name} has 67 more war tokens.`);

  await player.press('#fw_response_results_container');
  await player.press('#fw_back_to_list');
  await player.press('.war-back');
  await player.sees('Enter Guild War');
  if (band) band.statsOf(account).attacks = 5;
  war.starts -= war.ends - now();
  await player.tap('Enter Guild War');
  await player.tap('Collect Last War Rewards');
  await player.sees('Your last Guild War Rewards:');
  expect(band?.statsOf(account).isPaid).toBe(true);
  expect([player.problems, friend.problems]).toEqual([[], []]);
});

/** Opens the war from the guild's page. */
async function openWar(player: Player, way: string): Promise<void> {
  await player.press('#bb_home_guild');
  await player.press('#faction_war_status_button');
  await player.press(way);
}
