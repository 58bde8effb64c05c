// The chat server of the tests, for the device that a test starts with:
//
//   const chat = serveChat();
//   await startGame({ device: chat.device });
//   chat.line().says('auth_success');
//
// `startChat` does all of that, and `openChat` opens the screen.
import { onTestFinished } from 'vitest';
import { OrrinMobile } from '../game/application';
import { chat as screen } from '../game/application/navigation/screens';
import type { ChatMessage, ChatRoom } from '../game/shell/chat';
import type { Platform, Socket } from '../platform';
import { startGame } from './game';
import { idle, type Replies } from './server';

/** One line, as the server holds it. */
export class FakeSocket implements Socket {
  connected = false;
  isClosed = false;
  /** What the client has said. */
  readonly heard: [event: string, ...values: unknown[]][] = [];
  private handlers: [event: string, hear: (...values: never[]) => void][] = [];

  constructor(readonly address: string) {}

  on(event: string, hear: (...values: never[]) => void): void {
    this.handlers.push([event, hear]);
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
    for (const [name, hear] of [...this.handlers]) if (name === event) hear(...(values as never[]));
  }

  /** Opens it and lets the player in. */
  welcome(): void {
    this.says('connect');
    this.says('auth_success');
  }
}

export function serveChat(): { device: Platform; lines: FakeSocket[]; line(): FakeSocket } {
  const lines: FakeSocket[] = [];
  const open = async (address: string) => {
    const line = new FakeSocket(address);
    lines.push(line);
    return line;
  };
  return {
    device: { sockets: { open } },
    lines,
    line() {
      const latest = lines.at(-1);
      if (!latest) throw new Error('Nobody has connected');
      return latest;
    },
  };
}

const ROOMS = ['world', 'faction', 'job', 'groups'];

/** The home screen is there, and the player in the world's room. The chat server has heard nothing since. */
export async function startChat(answers: Replies = {}) {
  const { device, lines, line } = serveChat();
  const places = Object.fromEntries(ROOMS.map((room) => [`set_chat_room_pref/${room}`, {}]));
  await startGame({ device, answers: { 'do_load_mobile_chat/': {}, ...places, ...answers } as Replies });
  onTestFinished(() => {
    const engine = OrrinMobile.framework.fetchObject('chat_engine');
    if (engine) engine.disconnect();
  });
  line().welcome();
  await idle();
  /** What the server has heard since it was last asked. */
  const heard = () => line().heard.splice(0);
  heard();
  return { lines, line, heard, says: (...event: Parameters<FakeSocket['says']>) => line().says(...event) };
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

/** A way into the game. */
export const linkMessage = (name: string, path: string, more?: object): ChatMessage =>
  chatMessage(`link${JSON.stringify({ name, path, ...more })}$`);
