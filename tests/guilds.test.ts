import { expect } from 'vitest';
import { raidRaceOf } from '../server/bosses/events/guilds';
import { befriend } from '../server/world/allies';
import { foundGuild } from '../server/world/guilds';
import { type Player, test } from './player';

test('a player founds a guild, leads it, leaves it and joins another', async ({ newPlayer }) => {
  const player = await newPlayer();
  await player.open();
  await player.signIn();
  await player.tap('Join a Guild');
  await player.tap('Create');
  await fill(player, { faction_name: 'Oars of Odd', faction_tag: 'HOG', public_message: 'Bring your own.' });
  await player.tap('Create Guild');
  await player.press(player.page.getByText('Guild Tag - This tag is taken.'));
  await fill(player, { faction_tag: 'ODD' });
  await player.tap('Create Guild');
  await player.tap('Success!');
  await player.sees('“Bring your own.”');

  await player.tap('Settings');
  await player.sees('Little Bjarke');
  await player.press('.bb_faction_request_accept');
  await player.sees('They are bringing their own spoon.');
  await player.press('.alert-close');
  await player.tap('Edit');
  await fill(player, { public_message: 'Bring two.' });
  await player.page.locator('#officer_1').selectOption('Little Bjarke');
  await player.tap('Update Guild');
  await player.tap('Success!');
  await player.sees('“Bring two.”');

  await player.tap('Activity');
  await player.page.getByPlaceholder('Say something').fill('Where is everybody?');
  await player.tap('Send');
  await player.tap('Feed');
  await player.sees('has joined');
  await player.press('.bb_show_faction');
  await player.tap('Members');
  await player.sees('Officer(s)');
  await player.press('.bb_faction_member_slide_up');
  await player.tap('Remove Member');
  await player.tap('Yes');
  await player.page.getByText('Little Bjarke').waitFor({ state: 'detached' });

  await player.press('.bb_show_faction');
  await player.tap('Settings');
  await player.tap('Leave Guild');
  await player.press('.bb_faction_leave');
  await player.sees('You have left the guild.');
  await player.press('.alert-close');
  await player.press('#fid_103');
  await player.tap('Join Guild');
  await player.press('.bb_auto_join_faction_confirm');
  await player.sees('Welcome to Sons of the Sow!');
  await player.press('.alert-close');
  await player.tap('Home');
  await player.tap('[HOG] Sons of the Sow');
  await player.sees('Feed the Hall');
  expect(player.problems).toEqual([]);
});

test("attacks in a raid unlock the guild's own boss", async ({ wealthyPlayer }) => {
  const [player, account] = await wealthyPlayer();
  const { world } = player.server;
  const guild = foundGuild(world, account, { name: 'Oars of Odd', tag: 'ODD', flag: '' });
  raidRaceOf(guild).actions = 19;
  for (const neighbour of world.neighbours) befriend(account, neighbour);
  await player.signIn();
  await player.tap('Battle bosses');
  await player.press('[data-type="raid"]');
  await player.tap('Ok, I got it');
  await player.tap('Battle');
  await player.tap('Select');
  await player.press('.bb_boss_attack');
  await player.sees('health dmg!');
  await player.press('#boss_response_results');
  await player.tap('Back');
  await player.press(player.page.locator('#faction_raid_container').getByText('Battle'));
  await player.tap('Select');
  await player.press('.bb_boss_attack');
  await player.sees('health dmg!');
  expect(player.problems).toEqual([]);
});

async function fill({ page }: Player, fields: Record<string, string>): Promise<void> {
  for (const [field, text] of Object.entries(fields)) await page.locator(`#${field}`).fill(text);
}
