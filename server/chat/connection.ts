import type { Socket } from 'socket.io';
import type { ChatEvents, ChatRequests } from '../../src/game/chat/engine/protocol';
import type { World } from '../world';
import { now } from '../world/clock';
import { playerOfHandshake } from '../world/handshakes';
import { serveGroups } from './groups/requests';
import { GroupSession } from './groups/session';
import { type Handlers, serve } from './handlers';
import { answerAsNeighbour, startNeighbourChat } from './neighbours';
import { addMessage, chatSettingsOf, type RoomId } from './rooms';
import { ChatSession } from './session';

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
    const session = new ChatSession(connection, world, player);
    serve(session, HANDLERS);
    serveGroups(new GroupSession(connection, world, player, (group) => session.enterGroup(group)));
    startNeighbourChat(connection, world);
  });
}

const HANDLERS: Handlers<ChatSession> = {
  join_room: (session, room) => session.open(room),
  get_room_history: (session, room) => session.open(room),
  world_history: (session) => session.open('world'),
  opt_in_lounge: (session) => setTavernMember(session, true),
  opt_out_lounge: (session) => setTavernMember(session, false),
  chat(session, message, room = session.room) {
    const { connection, world, player, group } = session;
    const refuse = (reason: string) => connection.emit('display_server_response', 0, 0, reason, 0);
    const text = String(message).trim();
    const roomId = session.roomIdOf(room);
    if (!roomId) refuse("You can't write in this room.");
    else if (text.length > MAX_MESSAGE_LENGTH) refuse(`Your message can have up to ${MAX_MESSAGE_LENGTH} characters.`);
    else if (text) {
      removeOutsiders(connection, roomId);
      connection.nsp.to(roomId).emit('chat', addMessage(world, roomId, player, text));
      if (roomId.startsWith('group') && group) group.lastMessageAt = now();
      answerAsNeighbour(connection, world, roomId, player);
    }
  },
  mute_user: (session, id) => changeMuted(session, (muted) => muted.add(String(id))),
  unmute_user: (session, id) => changeMuted(session, (muted) => muted.delete(String(id))),
  // The client sends this after the player has joined or left a guild.
  chat_handshake(session, handshake) {
    const { connection, world, player, room } = session;
    if (playerOfHandshake(world, handshake) !== player) return;
    connection.emit('handshake_callback', player.guild !== undefined);
    // Players who have left the guild don't get its messages any more.
    if (room === 'faction') session.switchTo(room);
  },
};

/** Removes players from a room that has been closed to them, since their game may not know of it yet. */
function removeOutsiders({ nsp }: ChatConnection, roomId: RoomId): void {
  for (const other of nsp.sockets.values()) {
    if (other.rooms.has(roomId) && other.data.roomId() !== roomId) other.leave(roomId);
  }
}

function changeMuted({ connection, player }: ChatSession, change: (muted: Set<string>) => void): void {
  const { muted } = chatSettingsOf(player);
  change(muted);
  connection.emit('mute_user_list', [...muted]);
}

function setTavernMember(session: ChatSession, isInTavern: boolean): void {
  chatSettingsOf(session.player).isInTavern = isInTavern;
  session.open('lounge');
}
