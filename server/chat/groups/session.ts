import { createStore, type World } from '../../world';
import type { Player } from '../../world/player';
import type { ChatConnection } from '../connection';
import { type ChatGroup, groupsIn } from './group';

/** Screens about groups that a client can have open. The menu lists the player's own groups. */
type Screen = 'menu' | 'list' | 'settings' | 'invitations' | 'talk';

const sessions = createStore((_world: World) => new Set<GroupSession>());

/** A player's connection, with the screens about groups that are open on it. */
export class GroupSession {
  /** Functions that send the open screens. They run again after every change to a group. */
  private readonly screens = new Map<Screen, () => void>();

  constructor(
    readonly connection: ChatConnection,
    readonly world: World,
    readonly player: Player,
    /** Moves the connection into a group's room. Returns a function that sends the conversation. */
    private readonly join: (group: ChatGroup) => () => void,
  ) {
    sessions(world).add(this);
    connection.on('disconnect', () => sessions(world).delete(this));
  }

  say(text: string): void {
    this.connection.emit('display_server_response', 0, 0, text, 0);
  }

  find(id: unknown): ChatGroup | undefined {
    return groupsIn(this.world).get(String(id));
  }

  show(screen: Screen, send: () => void): void {
    this.screens.set(screen, send);
    send();
  }

  openConversation(group: ChatGroup): void {
    this.screens.delete('list');
    this.screens.delete('settings');
    const sendConversation = this.join(group);
    let sentTitle = '';
    this.show('talk', () => {
      // The page shows the name and the number of members above the conversation.
      const title = `${group.members.size} ${group.name}`;
      if (title !== sentTitle && group.members.has(this.player)) sendConversation();
      sentTitle = title;
    });
  }

  /** Sends the open screens of all players again. */
  refreshAll(): void {
    for (const { screens } of sessions(this.world)) for (const send of screens.values()) send();
  }

  /** Tells a player on all their connections that they are no longer in the group. */
  tellRemoved(member: Player, { id, name }: ChatGroup): void {
    for (const { player, connection } of sessions(this.world)) {
      if (player !== member) continue;
      connection.leave(`group ${id}`);
      connection.emit('removed_from_group', name);
    }
  }
}
