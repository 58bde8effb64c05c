import { setTimeout as sleep } from 'node:timers/promises';
import type { RequestHandler, Response } from 'express';
import { GAME_PATHS } from './hosts/addresses';

export interface Received {
  /** What the game is asked, as the client's code names it: "do_quest/12". Other paths begin with a slash. */
  path: string;
  data: Record<string, unknown>;
}

/** What goes wrong with an answer. */
interface Trouble {
  /** Milliseconds that it is late, or what it waits for. */
  delay?: number | Promise<void>;
  /** Refused with this status; nothing was done. */
  status?: number;
  /** All was done, but the line breaks in the middle of the answer. */
  cut?: boolean;
  /** All was done, but this arrives in place of the answer. */
  text?: string;
}

interface Line {
  on(event: 'close', handler: () => void): void;
  close(discards: boolean): void;
}

const MEMORY = 1000;

/** Where sockets are opened. */
export const SOCKETS = '/socket.io';

/** Remembers what was asked last, and spoils answers when a test wants it. */
export class Traffic {
  readonly received: Received[] = [];
  /** Of the sockets that are open. */
  private readonly lines = new Set<Line>();
  private troubles: { path: string; trouble: Trouble; strike: () => void }[] = [];

  /** The next answers to the path, or to one below it, go wrong. Settles once the first of them is asked for. */
  disturb(path: string, trouble: Trouble, times = 1): Promise<void> {
    return new Promise((strike) => {
      for (let i = 0; i < times; i++) this.troubles.push({ path: withSlash(path), trouble, strike });
    });
  }

  readonly handle: RequestHandler = async (request, response, next) => {
    const path = GAME_PATHS.test(request.path) ? request.path.replace(GAME_PATHS, '').slice(1) : request.path;
    this.received.push({ path, data: { ...request.query, ...request.body } });
    if (this.received.length > MEMORY) this.received.shift();
    const { delay, status, cut, text } = this.troubleOn(path);
    await (typeof delay === 'number' ? sleep(delay) : delay);
    if (status) return void response.status(status).end();
    if (cut) breakOff(response);
    if (text !== undefined) replace(response, text);
    next();
  };

  /** Whether the next socket may be opened. `disturb(SOCKETS, …)` makes it late or refuses it. */
  async admits(): Promise<boolean> {
    const { delay, status } = this.troubleOn(SOCKETS);
    await (typeof delay === 'number' ? sleep(delay) : delay);
    return !status;
  }

  readonly watch = (line: Line): void => {
    this.lines.add(line);
    line.on('close', () => this.lines.delete(line));
  };

  /** All open sockets break, without a word to either side. */
  cutLines(): void {
    for (const line of this.lines) line.close(true);
  }

  private troubleOn(path: string): Trouble {
    const found = this.troubles.find((entry) => withSlash(path).startsWith(entry.path));
    this.troubles = this.troubles.filter((entry) => entry !== found);
    found?.strike();
    return found?.trouble ?? {};
  }
}

const withSlash = (path: string): string => path.replace(/\/*$/, '/');

/** Half of the answer leaves: a browser would silently ask again if it had got nothing at all. */
function breakOff(response: Response): void {
  const write = response.write.bind(response);
  const writeHalf = (part?: string | Buffer): boolean => {
    const bytes = Buffer.from(part ?? '');
    write(bytes.subarray(0, bytes.length / 2));
    response.socket?.destroySoon();
    return false;
  };
  Object.assign(response, { write: writeHalf, end: writeHalf });
}

function replace(response: Response, text: string): void {
  const end = response.end.bind(response);
  const endWithText = () => {
    response.removeHeader('Content-Length');
    return end(text);
  };
  Object.assign(response, { write: () => true, end: endWithText });
}
