// The chat server of the tests, for the device that a test starts with:
//
//   const chat = serveChat();
//   await startGame({ device: chat.device });
//   chat.line().says('auth_success');
import type { Platform, Socket } from '../platform';

/** One line, as the server holds it. */
export class Line implements Socket {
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

export function serveChat(): { device: Platform; lines: Line[]; line(): Line } {
  const lines: Line[] = [];
  const open = async (address: string) => {
    const line = new Line(address);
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
