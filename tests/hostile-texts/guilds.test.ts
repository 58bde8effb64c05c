import { detailsOf } from '../../server/factions/details';
import { addEvent, postMessage } from '../../server/factions/news';
import type { World } from '../../server/world';
import { now } from '../../server/world/clock';
import { foundGuild, joinGuild } from '../../server/world/guilds';
import type { Player } from '../../server/world/player';
import { newestAccount } from '../player';
import { walk } from './walk';

walk('the guilds', {}, async (player) => {
  await player.press('#bb_home_guild');
  await player.sees('Crowfeeders');
  await player.press('#create_faction');
  await player.sees('Guild Flag');
  await player.press('#create_faction_button');
  await player.press('.toast');
  await player.sees('Use 1 to 4 characters.');
  await player.press('#create_faction_cancel_button');
  await player.press('#fid_101');
  await player.sees('We feed the crows.');
  await player.tap('Join Guild');
  await player.sees('has received your request.');
  await player.press('.alert-close');

  await player.press('#nav_home');
  await player.press('#bb_home_guild');
  await player.sees('pending request(s)');
  await player.tap('View Guild List');
  await player.press('#faction_join_list #fid_103');
  await player.tap('Join Guild');
  await player.press('.bb_auto_join_faction_confirm');
  await player.sees('Welcome to Sons of the Sow!');
  await player.press('.alert-close');
  await player.press('.guild-quest .fold');
  await player.sees('Brother Odd');
  await player.press('.fq-view-reward');
  await player.sees('Each adventure brings something home.');
});

walk("the player's own guild", {}, async (player) => {
  await player.sees('Currently in:');
  foundGuildWithMembers(player.server.world);
  await player.press('#bb_home_guild');
  await player.press('.faction-view-action');

  await player.press('.bb_faction_members');
  await player.sees('Little Bjarke');
  await player.press('.bb_faction_member_slide_up');
  await player.sees('Remove Member');
  await player.tap('Cancel');
  await player.press('#faction_connections_toggle');
  await player.sees('[LEFT]');

  await player.press('.bb_show_faction');
  await player.press('.bb_faction_activity');
  await player.sees('Who took the ladle?');
  await player.page.getByPlaceholder('Say something').fill('Not me!');
  await player.tap('Send');
  await player.sees('Not me!');
  await player.press('#faction_feed_button');
  await player.sees('Has eaten');

  await player.press('.bb_show_faction');
  await player.press('.bb_faction_settings');
  await player.sees('Asmund the Late');
  await player.tap('Accept');
  await player.sees('They are bringing their own spoon.');
  await player.press('.alert-close');
  await player.press('#bb_faction_edit_link');
  await player.sees('Choose a new Guild leader');
  await player.press('#create_faction_cancel_button');
  await player.press('#bb_faction_leave_link');
  await player.press('.bb_faction_leave');
  await player.sees('Choose a new leader under Edit first.');
});

/** Founds a guild for the player, with one neighbour as a member and another who wants to join. */
function foundGuildWithMembers(world: World): void {
  const leader = newestAccount(world);
  const [member, applicant] = world.neighbours.filter(({ guild }) => !guild) as [Player, Player];
  const guild = foundGuild(world, leader, { name: 'Oars of the North', tag: 'OAR', flag: '' });
  joinGuild(member, guild);
  detailsOf(guild).applicants.set(applicant, now());
  postMessage(guild, { from: member, text: 'Who took the ladle?' });
  addEvent(guild, 'campfire', 'Has eaten', member);
}
