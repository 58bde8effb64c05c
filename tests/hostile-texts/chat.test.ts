import { groupsIn } from '../../server/chat/groups/group';
import { messagesIn, type RoomId } from '../../server/chat/rooms';
import type { World } from '../../server/world';
import { walk } from './walk';

walk('the chat', {}, async (player, text) => {
  await player.sees('Currently in:');
  addToChatTexts(player.server.world, text);
  await player.press('#chat_footer_contents');
  await player.sees('who has seen my kettle?');
  await player.page.getByPlaceholder('Type message here.').fill(`${text} Not me!`);
  await player.tap('Send');
  await player.sees('Not me!');
  await player.press('.bb-message-more');
  await player.sees('Mute Player');
  await player.press('#bb_mute_chat');
  await player.press('#chat_settings_button');
  await player.sees('Old Tove');
  await player.press('#chat_back_button');

  await player.press('#filter_header');
  await player.tap('Adventures');
  await player.sees('needs Help with a door');
  await player.press('.bb-profile-link');
  await player.press('#inline_card_container .alert-close');
  await player.press('#shop');
  await player.sees('15 FP');
  await player.press('#chat_back_button');
});

walk("the chat's groups", {}, async (player, text) => {
  await player.sees('Currently in:');
  addToChatTexts(player.server.world, text);
  await player.press('#chat_footer_contents');
  await player.press('#groups');
  await player.sees('Five chairs, four behinds');
  await player.press('#group_notifs_button');
  await player.sees('invited you to join');
  await player.press('.bb_accept_group');
  await player.sees('it stirs so well');
  await player.press('#chat_back_button');
  await player.press('#group_dropdown_item');
  await player.sees('Nobody tells Odd');
  await player.press('#dropdown_contianer [data-key="my"]');

  await player.press('#create_group_button');
  await player.page.locator('#chat_group_name').fill(`${text} Spoons`);
  await player.press('.bb_save_group');
  await player.sees('Your group has been created.');
  await player.press('.bb_group_settings');
  await player.page.locator('#chat_invited_player').fill('1004');
  await player.tap('User ID');
  await player.press('.more-info-button');
  await player.tap('Add Officer');
  await player.press('.more-info-button');
  await player.tap('Transfer Ownership');
  await player.sees('You are about to transfer ownership');
  await player.tap('Cancel');
  await player.tap('Back to Chat Group');
  await player.press('.bb_group_edit');
  await player.sees('Change Group Name');
});

/** Adds the hostile text to the names and messages of the chat, which don't come with normal answers. */
function addToChatTexts(world: World, text: string): void {
  const groups = [...groupsIn(world).values()];
  const places: RoomId[] = ['world', 'job', ...groups.map(({ id }): RoomId => `group ${id}`)];
  for (const message of places.flatMap((place) => messagesIn(world, place))) {
    const inLink = JSON.stringify(`${text} `).slice(0, -1);
    message.msg = message.msg.startsWith('link')
      ? message.msg.replace('"name":"', () => `"name":${inLink}`)
      : `${text} ${message.msg}`;
    message.name = `${text} ${message.name}`;
  }
  for (const named of [...groups, ...world.neighbours]) named.name = `${text} ${named.name}`;
}
