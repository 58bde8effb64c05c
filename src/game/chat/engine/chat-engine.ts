import type { Framework } from '../../../framework/index';
import { platform, type Socket } from '../../../platform';
import { player } from '../../application';
import type { ChatRoom } from '../../shell/chat';
import { isTruthy, listOf } from '../../views/server-values';
import { Outbox } from '../frame/outbox';
import { formatLink, getLinkTag } from './links';
import { type Identity, identify, loginOf } from './login';
import { parseGameLinks, parseMessage, stripTags } from './messages';
import type { ChatEvents, ChatRequests, GroupHistory } from './protocol';
import { type ChatReceiver, type ReceiverEvent, TOLD } from './receivers';

declare module '../../../framework/names' {
  interface SharedObjects {
    chat_engine: ChatEngine;
  }
}

/** Milliseconds in which the server must have let the player in. */
const PATIENCE = 20_000;

/**
 * The game's one line to the chat server, which tells the screens what is said there. A line that ends by itself is
 * opened anew by whoever needs it next, and leads back to the same room.
 */
export class ChatEngine {
  framework: Framework | false = false;
  initialized = false;
  chat_socket: Socket | false = false;
  receivers: ChatReceiver[] = [];
  /** The room joined last, also while the line is down. Who opens a group sets it to "groups". */
  current_room: ChatRoom | false = false;
  default_room: ChatRoom = 'world';
  /** The open group. Who leaves its conversation forgets it here. */
  groupHistoryData?: GroupHistory;
  hasFaction = true;
  /** False until the server has told. */
  mutedUsersLocal: string[] | false = false;
  lounge_enabled = true;
  /** How often a refused login is tried again, and has been. */
  reconnect_tries = 5;
  reconnect_count = 0;
  /** Who waits to be let in. While anybody does, a line is being opened. */
  pending_promises: ((connected: boolean) => void)[] = [];
  /** Messages of each kind of page that the server hasn't confirmed yet. They stay when the session ends. */
  readonly outboxes = { rooms: new Outbox(), groups: new Outbox() };
  private identity?: Identity;
  private patience = 0;
  private attempts = 0;

  readonly stripTags = stripTags;
  readonly parseMessage = parseMessage;
  readonly parseGameLinks = parseGameLinks;
  readonly formatLink = formatLink;
  readonly getLinkTag = getLinkTag;

  // --- the line

  /** Whether the chat can be reached. */
  async qSetup(framework: Framework, receiver?: ChatReceiver | false): Promise<boolean> {
    this.framework ||= framework;
    // Whoever waits for a place in a guild gets it from others, and wants to share there at once.
    if (!this.initialized) player().on('change:in_faction', () => this.updateHandshake());
    this.initialized = true;
    if (receiver) this.registerReceiver(receiver);
    return this.isReady() || this.qConnect();
  }

  /** Who comes while a line is being opened waits for that one. */
  qConnect(): Promise<boolean> {
    return new Promise((resolve) => {
      this.pending_promises.push(resolve);
      if (this.pending_promises.length > 1) return;
      this.patience = window.setTimeout(() => this.giveUp(), PATIENCE);
      this.connect();
    });
  }

  async connect(): Promise<void> {
    this.hangUp();
    this.resetUserData();
    const attempt = this.attempts;
    try {
      const socket = await this.openSocket();
      if (attempt === this.attempts) this.listen(socket);
      else socket.close();
    } catch (error) {
      this.log(`Unable to connect to Chat Server [${error}]`);
      if (attempt === this.attempts) this.giveUp();
    }
  }

  disconnect(): void {
    this.giveUp();
    this.resetUserData();
    // A new line brings the list anew: until then that of the old one holds.
    this.mutedUsersLocal = false;
    this.receivers = [];
    this.reconnect_count = 0;
    this.current_room = false;
    this.groupHistoryData = undefined;
  }

  isConnected(): boolean {
    return this.chat_socket !== false && this.chat_socket.connected;
  }

  /** While the game is developed. */
  isSwitchedOff(): boolean {
    const { framework } = this;
    return framework && framework.config('env') === 'dev' && framework.config('framework.disable_chat') === 'true';
  }

  private isReady(): boolean {
    return this.isConnected() && this.pending_promises.length === 0;
  }

  private async openSocket(): Promise<Socket> {
    const { framework } = this;
    if (!framework || !platform.sockets) throw new Error('there is nothing to connect with');
    if (this.isSwitchedOff()) throw new Error('switched off');
    const env = framework.config('env') === 'prod' ? 'prod' : 'dev';
    const protocol = location.protocol === 'https:' ? 'https' : 'http';
    return platform.sockets.open(framework.config(`chat_url.${env}.${protocol}`));
  }

  private listen(socket: Socket): void {
    this.chat_socket = socket;
    const on = <E extends keyof ChatEvents>(event: E, hear: ChatEvents[E]) => socket.on(event, hear);
    socket.on('connect', () => this.authenticate(socket));
    socket.on('connect_error', () => this.giveUp());
    socket.on('disconnect', (reason: string) => this.loseLine(reason === 'io server disconnect'));
    on('auth_success', (more) => this.enter(more));
    on('auth_failure', () => this.retry());
    on('handshake_callback', (hasFaction) => this.setFaction(isTruthy(hasFaction)));
    on('mute_user_list', (ids) => (this.mutedUsersLocal = listOf(ids).map(String)));
    on('groups_history', (messages, ...group) => {
      // Whoever has gone elsewhere meanwhile is there for the server, too.
      if (this.current_room !== 'groups') return;
      const history: GroupHistory = [listOf(messages), ...group];
      this.notifyReceivers('history', [listOf(messages), group[0]]);
      this.notifyReceivers('groups_history', history);
      // Only now: the screens tell by it who was in the group already, and has nothing new but the line.
      this.groupHistoryData = history;
    });
    on('removed_from_group', (name) => {
      if (this.groupHistoryData?.[2] === name) this.joinDefaultRoom();
    });
    for (const [event, tell] of Object.entries<(...values: never[]) => ReceiverEvent>(TOLD)) {
      socket.on(event, (...values) => this.notifyReceivers(...tell(...values)));
    }
  }

  /** Reads the player only now: another may have signed in since the line was asked for. */
  private authenticate(socket: Socket): void {
    this.identity = identify();
    if (this.identity) socket.emit('authenticate', ...loginOf(this.identity));
    else this.giveUp();
  }

  private enter(more?: { lounge?: unknown } | null): void {
    const { lounge = true } = more ?? {};
    this.lounge_enabled = isTruthy(lounge);
    this.reconnect_count = 0;
    const { current_room, groupHistoryData } = this;
    if (current_room === 'groups' && groupHistoryData) this.say('group_switch', groupHistoryData[3]);
    // Whoever is only on the way into a group isn't in one yet.
    else if (current_room) this.say('join_room', current_room === 'groups' ? this.default_room : current_room);
    this.settle(this.isConnected());
  }

  private retry(): void {
    if (this.reconnect_count >= this.reconnect_tries) {
      this.giveUp();
      return;
    }
    this.reconnect_count += 1;
    this.connect();
  }

  private loseLine(isMeant: boolean): void {
    const wasLetIn = this.pending_promises.length === 0;
    this.giveUp();
    if (wasLetIn) this.notifyReceivers('line_lost', [isMeant]);
  }

  private giveUp(): void {
    this.hangUp();
    this.settle(false);
  }

  private hangUp(): void {
    this.attempts += 1;
    if (!this.chat_socket) return;
    this.chat_socket.off();
    this.chat_socket.close();
    this.chat_socket = false;
  }

  private settle(connected: boolean): void {
    clearTimeout(this.patience);
    for (const resolve of this.pending_promises.splice(0)) resolve(connected);
  }

  private resetUserData(): void {
    this.identity = undefined;
    this.hasFaction = true;
  }

  // --- what the player says

  /** Whether it left. Opens a new line where there is none. */
  async emit<E extends keyof ChatRequests>(event: E, args?: Parameters<ChatRequests[E]>): Promise<boolean> {
    const values = args ?? ([] as unknown as Parameters<ChatRequests[E]>);
    if (this.isReady()) return this.say(event, ...values);
    this.log(`Reconnecting to send ${event}`);
    return (await this.qConnect()) && this.say(event, ...values);
  }

  /** Whether it left. Goes into the room that the player is in, unless another is named. */
  async postMessage(text: string, room?: ChatRoom): Promise<boolean> {
    const { current_room, groupHistoryData } = this;
    if (!room && current_room === 'faction' && !this.hasFaction) return false;
    const isReached = this.isReady() || (await this.qConnect());
    // Whoever has gone elsewhere meanwhile would say it there.
    const isThere = current_room === this.current_room && groupHistoryData === this.groupHistoryData;
    if (!isReached || !(room || isThere)) return false;
    return room ? this.say('chat', text, room) : this.say('chat', text);
  }

  /** Into a room that the player needn't be in. Throws when nothing left. */
  postDirect(text: string, room: ChatRoom): void {
    if (!this.say('chat', text, room)) throw new Error('The chat is not connected');
  }

  joinRoom(room: ChatRoom | false): void {
    if (typeof room !== 'string' || room === this.current_room) return;
    this.current_room = room;
    this.groupHistoryData = undefined;
    // A line that is being opened leads there by itself.
    if (this.isReady()) this.say('join_room', room);
  }

  joinDefaultRoom(): void {
    this.joinRoom(this.default_room);
  }

  /** The server's new word for who the player is. A line that is being opened begins with it. */
  updateHandshake(): void {
    const handshake = identify()?.handshake;
    if (handshake) this.say('chat_handshake', handshake);
  }

  muteUser(id: number | string): Promise<boolean> {
    if (this.mutedUsersLocal && !this.isMuted(id)) this.mutedUsersLocal.push(String(id));
    return this.emit('mute_user', [String(id)]);
  }

  private say<E extends keyof ChatRequests>(event: E, ...args: Parameters<ChatRequests[E]>): boolean {
    if (!this.chat_socket || !this.isConnected()) return false;
    this.chat_socket.emit(event, ...args);
    return true;
  }

  // --- what the screens hear and ask

  registerReceiver(receiver: ChatReceiver): void {
    if (!this.receivers.includes(receiver)) this.receivers.push(receiver);
  }

  deregisterReceiver(receiver: ChatReceiver): void {
    this.receivers = this.receivers.filter((other) => other !== receiver);
  }

  notifyReceivers(...event: ReceiverEvent): void {
    for (const receiver of [...this.receivers]) receiver.chatEvent(...event);
  }

  isMuted(id: number | string): boolean {
    return this.mutedUsersLocal !== false && this.mutedUsersLocal.includes(String(id));
  }

  getMutedUserList = () => this.mutedUsersLocal;
  getNetworkName = () => this.identity?.networkName ?? false;
  getUserName = () => this.identity?.userName ?? false;
  getRoom = () => this.current_room;
  isLoungeEnabled = () => this.lounge_enabled;
  testIfHasFaction = () => this.hasFaction;

  setFaction(hasFaction: boolean): void {
    this.hasFaction = hasFaction;
  }

  private log(text: string): void {
    if (this.framework) this.framework.log(`ChatEngine :: ${text}`);
  }
}
