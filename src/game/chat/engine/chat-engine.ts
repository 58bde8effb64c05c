import type { Framework } from '../../../framework/index';
import { platform, type Socket } from '../../../platform';
import { player } from '../../application';
import { chat } from '../../application/navigation/screens';
import type { ChatRoom } from '../../shell/chat';
import { isTruthy, listOf } from '../../views/server-values';
import { Outbox } from '../frame/outbox';
import { formatLink, getLinkTag } from './links';
import { type Identity, identify, loginOf } from './login';
import { parseGameLinks, parseMessage, stripTags } from './messages';
import type { ChatEvents, ChatRequests, GroupHistory } from './protocol';
import { type ChatReceiver, RECEIVER_EVENTS, type ReceiverEvent } from './receivers';

declare module '../../../framework/names' {
  interface SharedObjects {
    chat_engine: ChatEngine;
  }
}

/** Milliseconds within which the server must accept the login. */
const LOGIN_TIMEOUT = 20_000;

/**
 * The game's only connection to the chat server. It passes the server's events to the screens. After a disconnection,
 * the next request opens a new connection, which enters the same room again.
 */
export class ChatEngine {
  framework: Framework | false = false;
  initialized = false;
  chat_socket: Socket | false = false;
  receivers: ChatReceiver[] = [];
  /** The last room that the player entered, even while there is no connection. It is "groups" for all groups. */
  current_room: ChatRoom | false = false;
  default_room: ChatRoom = 'world';
  /** The open group. It is removed when the player leaves the group's conversation. */
  groupHistoryData?: GroupHistory;
  hasFaction = true;
  /** False until the server has sent the list. */
  mutedUsersLocal: string[] | false = false;
  lounge_enabled = true;
  /** How often a refused login is tried again, and how often it has been so far. */
  reconnect_tries = 5;
  reconnect_count = 0;
  /** Callbacks that wait for the login. A connection is being opened as long as there are any. */
  pending_promises: ((connected: boolean) => void)[] = [];
  /** Messages that the server hasn't confirmed yet, for each kind of page. They stay when the session ends. */
  readonly outboxes = { rooms: new Outbox(), groups: new Outbox() };
  private identity?: Identity;
  /** The last connection broke or couldn't be opened, and there is no new one yet. */
  private isInterrupted = false;
  private loginTimer = 0;
  private attempts = 0;

  readonly stripTags = stripTags;
  readonly parseMessage = parseMessage;
  readonly parseGameLinks = parseGameLinks;
  readonly formatLink = formatLink;
  readonly getLinkTag = getLinkTag;

  // --- the connection

  /** Connects if necessary. Returns whether the chat can be reached. */
  async qSetup(framework: Framework, receiver?: ChatReceiver | false): Promise<boolean> {
    this.framework ||= framework;
    // When another player accepts this one into a guild, the guild's chat must work at once.
    if (!this.initialized) player().on('change:in_faction', () => this.updateHandshake());
    this.initialized = true;
    if (receiver) this.registerReceiver(receiver);
    return this.isReady() || this.qConnect();
  }

  /** Opens a connection. Further calls wait for the same one until it is ready. */
  qConnect(): Promise<boolean> {
    return new Promise((resolve) => {
      this.pending_promises.push(resolve);
      if (this.pending_promises.length > 1) return;
      this.loginTimer = window.setTimeout(() => this.giveUp(), LOGIN_TIMEOUT);
      this.connect();
    });
  }

  async connect(): Promise<void> {
    this.closeSocket();
    this.resetUserData();
    const attempt = this.attempts;
    try {
      const socket = await this.openSocket();
      if (attempt === this.attempts) this.addHandlers(socket);
      else socket.close();
    } catch (error) {
      this.log(`Unable to connect to Chat Server [${error}]`);
      if (attempt === this.attempts) this.giveUp();
    }
  }

  disconnect(): void {
    this.giveUp();
    this.resetUserData();
    // The next connection will send a fresh list.
    this.mutedUsersLocal = false;
    this.receivers = [];
    this.reconnect_count = 0;
    this.current_room = false;
    this.groupHistoryData = undefined;
  }

  isConnected(): boolean {
    return this.chat_socket !== false && this.chat_socket.connected;
  }

  /** Development builds can switch the chat off. */
  isSwitchedOff(): boolean {
    const { framework } = this;
    return framework && framework.config('env') === 'dev' && framework.config('framework.disable_chat') === 'true';
  }

  private isReady(): boolean {
    return this.isConnected() && this.pending_promises.length === 0;
  }

  private async openSocket(): Promise<Socket> {
    const { framework } = this;
    if (!framework || !platform.sockets) throw new Error('this device has no sockets');
    if (this.isSwitchedOff()) throw new Error('switched off');
    const env = framework.config('env') === 'prod' ? 'prod' : 'dev';
    const protocol = location.protocol === 'https:' ? 'https' : 'http';
    return platform.sockets.open(framework.config(`chat_url.${env}.${protocol}`));
  }

  private addHandlers(socket: Socket): void {
    this.chat_socket = socket;
    const on = <E extends keyof ChatEvents>(event: E, handler: ChatEvents[E]) => socket.on(event, handler);
    socket.on('connect', () => this.authenticate(socket));
    socket.on('connect_error', () => this.giveUp());
    socket.on('disconnect', (reason: string) => this.handleDisconnect(reason === 'io server disconnect'));
    on('auth_success', (more) => this.finishLogin(more));
    on('auth_failure', () => this.retry());
    on('handshake_callback', (hasFaction) => this.setFaction(isTruthy(hasFaction)));
    on('mute_user_list', (ids) => (this.mutedUsersLocal = listOf(ids).map(String)));
    on('groups_history', (messages, ...group) => {
      // Ignore the group if the player has entered another room since.
      if (this.current_room !== 'groups') return;
      const history: GroupHistory = [listOf(messages), ...group];
      this.notifyReceivers('history', [listOf(messages), group[0]]);
      this.notifyReceivers('groups_history', history);
      // Set this last: if it is set already, the screens know that only the connection is new.
      this.groupHistoryData = history;
    });
    on('removed_from_group', (name) => {
      if (this.groupHistoryData?.[2] === name) this.joinDefaultRoom();
    });
    for (const [event, convert] of Object.entries<(...values: never[]) => ReceiverEvent>(RECEIVER_EVENTS)) {
      socket.on(event, (...values) => this.notifyReceivers(...convert(...values)));
    }
  }

  /** Signs in as the current player, who may have changed while the connection was being opened. */
  private authenticate(socket: Socket): void {
    this.identity = identify();
    if (this.identity) socket.emit('authenticate', ...loginOf(this.identity));
    else this.giveUp();
  }

  private finishLogin(more?: { lounge?: unknown } | null): void {
    const { lounge = true } = more ?? {};
    this.lounge_enabled = isTruthy(lounge);
    this.reconnect_count = 0;
    const { current_room, groupHistoryData } = this;
    if (current_room === 'groups' && groupHistoryData) this.send('group_switch', groupHistoryData[3]);
    // The player may have asked to enter a group, but isn't in it yet. Start in the default room.
    else if (current_room) this.send('join_room', current_room === 'groups' ? this.default_room : current_room);
    this.resolvePending(this.isConnected());
    if (this.isInterrupted) this.notifyReceivers('reconnected', []);
    this.isInterrupted = false;
  }

  private retry(): void {
    if (this.reconnect_count >= this.reconnect_tries) {
      this.giveUp();
      return;
    }
    this.reconnect_count += 1;
    this.connect();
  }

  private handleDisconnect(isIntended: boolean): void {
    const wasReady = this.pending_promises.length === 0;
    this.giveUp();
    if (wasReady) this.notifyReceivers('connection_lost', [isIntended]);
  }

  private giveUp(): void {
    this.isInterrupted = true;
    this.closeSocket();
    this.resolvePending(false);
  }

  private closeSocket(): void {
    this.attempts += 1;
    if (!this.chat_socket) return;
    this.chat_socket.off();
    this.chat_socket.close();
    this.chat_socket = false;
  }

  private resolvePending(connected: boolean): void {
    clearTimeout(this.loginTimer);
    for (const resolve of this.pending_promises.splice(0)) resolve(connected);
  }

  private resetUserData(): void {
    this.identity = undefined;
    this.hasFaction = true;
  }

  // --- sending

  /** Sends a request, after connecting if necessary. Returns whether it was sent. */
  async emit<E extends keyof ChatRequests>(event: E, args?: Parameters<ChatRequests[E]>): Promise<boolean> {
    const values = args ?? ([] as unknown as Parameters<ChatRequests[E]>);
    if (this.isReady()) return this.send(event, ...values);
    this.log(`Reconnecting to send ${event}`);
    return (await this.qConnect()) && this.send(event, ...values);
  }

  /** Sends a message to the given room, or else to the current one. Returns whether it was sent. */
  async postMessage(text: string, room?: ChatRoom): Promise<boolean> {
    const { current_room, groupHistoryData } = this;
    if (!room && current_room === 'faction' && !this.hasFaction) return false;
    const isReached = this.isReady() || (await this.qConnect());
    // The player may have entered another room while connecting. The message must not land there.
    const isThere = current_room === this.current_room && groupHistoryData === this.groupHistoryData;
    if (!isReached || !(room || isThere)) return false;
    return room ? this.send('chat', text, room) : this.send('chat', text);
  }

  /** Sends a message to any room. Throws if there is no connection. */
  postDirect(text: string, room: ChatRoom): void {
    if (!this.send('chat', text, room)) throw new Error('The chat is not connected');
  }

  joinRoom(room: ChatRoom | false): void {
    if (typeof room !== 'string' || room === this.current_room) return;
    this.current_room = room;
    this.groupHistoryData = undefined;
    // If a connection is being opened, it will enter the room.
    if (this.isReady()) this.send('join_room', room);
  }

  joinDefaultRoom(): void {
    this.joinRoom(this.default_room);
  }

  /** Sends the player's latest signed identity, for example after joining a guild. */
  updateHandshake(): void {
    const handshake = identify()?.handshake;
    if (handshake) this.send('chat_handshake', handshake);
  }

  /** Enters the default room if the guild's room is closed. The home screen would keep its last messages. */
  leaveClosedRoom(): void {
    if (this.current_room === 'faction' && !this.hasFaction) this.joinDefaultRoom();
  }

  muteUser(id: number | string): Promise<boolean> {
    if (this.mutedUsersLocal && !this.isMuted(id)) this.mutedUsersLocal.push(String(id));
    return this.emit('mute_user', [String(id)]);
  }

  private send<E extends keyof ChatRequests>(event: E, ...args: Parameters<ChatRequests[E]>): boolean {
    if (!this.chat_socket || !this.isConnected()) return false;
    this.chat_socket.emit(event, ...args);
    return true;
  }

  // --- receivers, and state for the screens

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
    // An open page explains why the room is closed.
    if (!chat().el.isConnected) this.leaveClosedRoom();
  }

  private log(text: string): void {
    if (this.framework) this.framework.log(`ChatEngine :: ${text}`);
  }
}
