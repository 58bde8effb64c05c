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
import { answer, talkTo } from './neighbours';
import { visits } from './opening';
import { habits, messagesIn, placeOf, type RoomId, TAVERN_FROM, write } from './rooms';

export type ChatConnection = Socket<ChatRequests, ChatEvents>;

/** Letters. */
const LONGEST = 500;

/** Who hasn't said who they are is told nothing. */
export function connectToChat(line: ChatConnection, world: World): void {
  line.on('authenticate', (handshake) => {
    const player = playerOfHandshake(world, handshake);
    if (!player) {
      line.emit('auth_failure');
      return;
    }
    line.removeAllListeners('authenticate');
    line.emit('auth_success', { lounge: true });
    line.emit('handshake_callback', player.guild !== undefined);
    line.emit('mute_user_list', [...habits(player).muted]);
    converse(line, world, player);
    talkTo(line, world);
  });
}

/** Whoever has lost their place there since they came: their game may not know of it yet. */
function sendAway({ nsp }: ChatConnection, place: RoomId): void {
  for (const other of nsp.sockets.values()) {
    if (other.rooms.has(place) && other.data.place() !== place) other.leave(place);
  }
}

function converse(line: ChatConnection, world: World, player: Player): void {
  let current: ChatRoom = 'world';
  let group: ChatGroup | undefined;
  const whereIs = (room: ChatRoom): RoomId | undefined => {
    if (room !== 'groups') return placeOf(player, room);
    return group?.members.has(player) ? `group ${group.id}` : undefined;
  };

  line.data.place = () => whereIs(current);

  function go(room: ChatRoom): RoomId | undefined {
    current = room;
    for (const other of line.rooms) if (other !== line.id) line.leave(other);
    const place = whereIs(room);
    if (place) line.join(place);
    return place;
  }

  function enter(room: ChatRoom): void {
    visits(player).group = undefined;
    const place = go(room);
    if (place) line.emit('history', messagesIn(world, place), 0);
    else if (room === 'faction') line.emit('failed_faction');
    else if (room === 'lounge') line.emit('display_lounge_opt', player.level, TAVERN_FROM);
  }
  line.on('join_room', enter);
  line.on('get_room_history', enter);
  line.on('world_history', () => enter('world'));

  const session = new GroupSession(line, world, player, (entered) => {
    group = entered;
    go('groups');
    visits(player).group = entered.id;
    return () => {
      if (current !== 'groups' || group !== entered) return;
      const { id, name, members, owner, officers } = entered;
      const place = whereIs(current);
      const messages = place ? messagesIn(world, place) : [];
      line.emit('groups_history', messages, 0, name, id, members.size, owner === player, officers.has(player));
    };
  });
  serveGroups(session);

  line.on('chat', (said, room = current) => {
    const text = String(said).trim();
    const place = whereIs(room);
    if (!place) refuse('There is nobody who could hear you.');
    else if (text.length > LONGEST) refuse(`Nobody listens to more than ${LONGEST} letters.`);
    else if (text) {
      sendAway(line, place);
      line.nsp.to(place).emit('chat', write(world, place, player, text));
      if (place.startsWith('group') && group) group.heard = now();
      answer(line, world, place, player);
    }
  });
  const refuse = (text: string) => line.emit('display_server_response', 0, 0, text, 0);

  const { muted } = habits(player);
  const tellMuted = () => line.emit('mute_user_list', [...muted]);
  line.on('mute_user', (id) => {
    muted.add(String(id));
    tellMuted();
  });
  line.on('unmute_user', (id) => {
    muted.delete(String(id));
    tellMuted();
  });

  const drink = (drinks: boolean) => {
    habits(player).drinks = drinks;
    enter('lounge');
  };
  line.on('opt_in_lounge', () => drink(true));
  line.on('opt_out_lounge', () => drink(false));

  // Whoever joins or leaves a guild sends it.
  line.on('chat_handshake', (handshake) => {
    if (playerOfHandshake(world, handshake) !== player) return;
    line.emit('handshake_callback', player.guild !== undefined);
    // Whoever has left the guild doesn't hear it any more.
    if (current === 'faction') go(current);
  });
}
