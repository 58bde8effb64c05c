import type { Socket } from 'socket.io';
import type { ChatEvents, ChatRequests } from '../../src/game/chat/engine/protocol';
import type { ChatRoom } from '../../src/game/shell/chat';
import type { World } from '../world';
import { now } from '../world/clock';
import { playerOfHandshake } from '../world/handshakes';
import type { Player } from '../world/player';
import type { ChatGroup } from './groups/group';
import { serveGroups } from './groups/requests';
import { GroupSession } from './groups/session';
import { answerAsNeighbour, startNeighbourChat } from './neighbours';
import { lastVisitOf } from './opening';
import { addMessage, chatSettingsOf, messagesIn, type RoomId, roomIdOf, TAVERN_LEVEL } from './rooms';

export type ChatConnection = Socket<ChatRequests, ChatEvents>;

/** Longest message in characters. */
const MAX_MESSAGE_LENGTH = 500;

/** Serves a connection to the chat. Before players have identified themselves, they get no messages. */
export function connectToChat(connection: ChatConnection, world: World): void {
  connection.on('authenticate', (handshake) => {
    const player = playerOfHandshake(world, handshake);
    if (!player) {
      connection.emit('auth_failure');
      return;
    }
    connection.removeAllListeners('authenticate');
    connection.emit('auth_success', { lounge: true });
    connection.emit('handshake_callback', player.guild !== undefined);
    connection.emit('mute_user_list', [...chatSettingsOf(player).muted]);
    handleMessages(connection, world, player);
    startNeighbourChat(connection, world);
  });
}

/** Removes players from a room that has been closed to them, since their game may not know of it yet. */
function removeOutsiders({ nsp }: ChatConnection, roomId: RoomId): void {
  for (const other of nsp.sockets.values()) {
    if (other.rooms.has(roomId) && other.data.roomId() !== roomId) other.leave(roomId);
  }
}

function handleMessages(connection: ChatConnection, world: World, player: Player): void {
  let current: ChatRoom = 'world';
  let group: ChatGroup | undefined;
  const roomIdFor = (room: ChatRoom): RoomId | undefined => {
    if (room !== 'groups') return roomIdOf(player, room);
    return group?.members.has(player) ? `group ${group.id}` : undefined;
  };

  connection.data.roomId = () => roomIdFor(current);

  function switchRoom(room: ChatRoom): RoomId | undefined {
    current = room;
    for (const other of connection.rooms) if (other !== connection.id) connection.leave(other);
    const roomId = roomIdFor(room);
    if (roomId) connection.join(roomId);
    return roomId;
  }

  function openRoom(room: ChatRoom): void {
    lastVisitOf(player).group = undefined;
    const roomId = switchRoom(room);
    if (roomId) connection.emit('history', messagesIn(world, roomId), 0);
    else if (room === 'faction') connection.emit('failed_faction');
    else if (room === 'lounge') connection.emit('display_lounge_opt', player.level, TAVERN_LEVEL);
  }
  connection.on('join_room', openRoom);
  connection.on('get_room_history', openRoom);
  connection.on('world_history', () => openRoom('world'));

  const session = new GroupSession(connection, world, player, (entered) => {
    group = entered;
    switchRoom('groups');
    lastVisitOf(player).group = entered.id;
    return () => {
      if (current !== 'groups' || group !== entered) return;
      const { id, name, members, owner, officers } = entered;
      const roomId = roomIdFor(current);
      const messages = roomId ? messagesIn(world, roomId) : [];
      connection.emit('groups_history', messages, 0, name, id, members.size, owner === player, officers.has(player));
    };
  });
  serveGroups(session);

  connection.on('chat', (message, room = current) => {
    const text = String(message).trim();
    const roomId = roomIdFor(room);
    if (!roomId) refuse("You can't write in this room.");
    else if (text.length > MAX_MESSAGE_LENGTH) refuse(`Your message can have up to ${MAX_MESSAGE_LENGTH} characters.`);
    else if (text) {
      removeOutsiders(connection, roomId);
      connection.nsp.to(roomId).emit('chat', addMessage(world, roomId, player, text));
      if (roomId.startsWith('group') && group) group.lastMessageAt = now();
      answerAsNeighbour(connection, world, roomId, player);
    }
  });
  const refuse = (text: string) => connection.emit('display_server_response', 0, 0, text, 0);

  const { muted } = chatSettingsOf(player);
  const sendMuted = () => connection.emit('mute_user_list', [...muted]);
  connection.on('mute_user', (id) => {
    muted.add(String(id));
    sendMuted();
  });
  connection.on('unmute_user', (id) => {
    muted.delete(String(id));
    sendMuted();
  });

  const setTavernMember = (isMember: boolean) => {
    chatSettingsOf(player).isInTavern = isMember;
    openRoom('lounge');
  };
  connection.on('opt_in_lounge', () => setTavernMember(true));
  connection.on('opt_out_lounge', () => setTavernMember(false));

  // The client sends this after the player has joined or left a guild.
  connection.on('chat_handshake', (handshake) => {
    if (playerOfHandshake(world, handshake) !== player) return;
    connection.emit('handshake_callback', player.guild !== undefined);
    // Players who have left the guild don't get its messages any more.
    if (current === 'faction') switchRoom(current);
  });
}
