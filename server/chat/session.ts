import type { ChatRoom } from '../../src/game/shell/chat';
import type { World } from '../world';
import type { Player } from '../world/player';
import type { ChatConnection } from './connection';
import type { ChatGroup } from './groups/group';
import { lastVisitOf } from './opening';
import { messagesIn, type RoomId, roomIdOf, TAVERN_LEVEL } from './rooms';

/** A player's connection to the chat, and the room that is open on it. */
export class ChatSession {
  room: ChatRoom = 'world';
  /** The group that was opened last. */
  group?: ChatGroup;

  constructor(
    readonly connection: ChatConnection,
    readonly world: World,
    readonly player: Player,
  ) {
    connection.data.roomId = () => this.roomIdOf(this.room);
  }

  /** Returns the id of a room, or undefined if the room is closed to the player. */
  roomIdOf(room: ChatRoom): RoomId | undefined {
    const { player, group } = this;
    if (room !== 'groups') return roomIdOf(player, room);
    return group?.members.has(player) ? `group ${group.id}` : undefined;
  }

  /** Moves the connection to a room. Returns the room's id, or undefined if the room is closed to the player. */
  switchTo(room: ChatRoom): RoomId | undefined {
    const { connection } = this;
    this.room = room;
    for (const other of connection.rooms) if (other !== connection.id) connection.leave(other);
    const roomId = this.roomIdOf(room);
    if (roomId) connection.join(roomId);
    return roomId;
  }

  /** Opens a room and sends its messages, or the reason why it is closed. */
  open(room: ChatRoom): void {
    const { connection, world, player } = this;
    lastVisitOf(player).group = undefined;
    const roomId = this.switchTo(room);
    if (roomId) connection.emit('history', messagesIn(world, roomId), 0);
    else if (room === 'faction') connection.emit('failed_faction');
    else if (room === 'lounge') connection.emit('display_lounge_opt', player.level, TAVERN_LEVEL);
  }

  /** Moves the connection into a group's room. Returns a function that sends the conversation. */
  enterGroup(group: ChatGroup): () => void {
    const { connection, world, player } = this;
    this.group = group;
    this.switchTo('groups');
    lastVisitOf(player).group = group.id;
    return () => {
      if (this.room !== 'groups' || this.group !== group) return;
      const { id, name, members, owner, officers } = group;
      const roomId = this.roomIdOf('groups');
      const messages = roomId ? messagesIn(world, roomId) : [];
      connection.emit('groups_history', messages, 0, name, id, members.size, owner === player, officers.has(player));
    };
  }
}
