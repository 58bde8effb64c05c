// A chat server for tests. The game connects to it through the device:
//
//   const chat = serveChat();
//   await startGame({ device: chat.device });
//   chat.socket().says('auth_success');
//
// `startChat` does all of this, and `openChat` also opens the screen.
import { onTestFinished } from 'vitest';
import { OrrinMobile } from '../game/application';
import { chat as screen } from '../game/application/navigation/screens';
import type { ChatMessage, ChatRoom } from '../game/shell/chat';
import type { Platform, Socket } from '../platform';
import { startGame } from './game';
import { idle, type Replies } from './server';

/** The server's side of one connection. */
export class FakeSocket implements Socket {
  connected = false;
  isClosed = false;
  /** Events that the client has sent. */
  readonly heard: [event: string, ...values: unknown[]][] = [];
  private handlers: [event: string, handler: (...values: never[]) => void][] = [];

  constructor(readonly address: string) {}

  on(event: string, handler: (...values: never[]) => void): void {
    this.handlers.push([event, handler]);
  }

  off(event?: string): void {
    this.handlers = this.handlers.filter(([name]) => event && name !== event);
  }

  emit(event: string, ...values: unknown[]): void {
    this.heard.push([event, ...values]);
  }

  close(): void {
    this.connected = false;
    this.isClosed = true;
  }

  says(event: string, ...values: unknown[]): void {
    if (event === 'connect') this.connected = true;
    if (event === 'disconnect') this.connected = false;
    for (const [name, handler] of [...this.handlers]) if (name === event) handler(...(values as never[]));
  }

  /** Opens the connection and accepts the player. */
  welcome(): void {
    this.says('connect');
    this.says('auth_success');
  }
}

export function serveChat(): { device: Platform; sockets: FakeSocket[]; socket(): FakeSocket } {
  const sockets: FakeSocket[] = [];
  const open = async (address: string) => {
    const socket = new FakeSocket(address);
    sockets.push(socket);
    return socket;
  };
  return {
    device: { sockets: { open } },
    sockets,
    socket() {
      const latest = sockets.at(-1);
      if (!latest) throw new Error('No client has connected');
      return latest;
    },
  };
}

const ROOMS = ['world', 'faction', 'job', 'groups'];

/** Starts the game with the player in the world's chat room. Events that the client has sent so far are removed. */
export async function startChat(answers: Replies = {}) {
  const { device, sockets, socket } = serveChat();
  const places = Object.fromEntries(ROOMS.map((room) => [`set_chat_room_pref/${room}`, {}]));
  await startGame({ device, answers: { 'do_load_mobile_chat/': {}, ...places, ...answers } as Replies });
  onTestFinished(() => {
    const engine = OrrinMobile.framework.fetchObject('chat_engine');
    if (engine) engine.disconnect();
  });
  socket().welcome();
  await idle();
  /** Returns the events that the server has received since the last call. */
  const heard = () => socket().heard.splice(0);
  heard();
  return { sockets, socket, heard, says: (...event: Parameters<FakeSocket['says']>) => socket().says(...event) };
}

export async function openChat(room?: ChatRoom, group?: string): Promise<void> {
  screen().render(room, group);
  await idle();
}

let time = 0;
export const chatMessage = (msg: string, more: Partial<ChatMessage> = {}): ChatMessage => ({
  u_id: 7,
  name: 'Ylva',
  ts: ++time,
  msg,
  mobile: true,
  ...more,
});

/** Returns a message with a link to a screen of the game. */
export const linkMessage = (name: string, path: string, more?: object): ChatMessage =>
  chatMessage(`link${JSON.stringify({ name, path, ...more })}$`);
