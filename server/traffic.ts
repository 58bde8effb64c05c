import { setTimeout as sleep } from 'node:timers/promises';
import type { RequestHandler, Response } from 'express';
import { GAME_PATHS } from './hosts/addresses';

export interface Received {
  /** Path as the client's code names it, such as "do_quest/12". Paths outside the game begin with a slash. */
  path: string;
  data: Record<string, unknown>;
}

/** Ways to disturb an answer. */
interface Disturbance {
  /** Milliseconds by which the answer is late, or a promise for which it waits. */
  delay?: number | Promise<void>;
  /** Status with which the request is refused. The server doesn't handle it. */
  status?: number;
  /** Handles the request, but cuts the connection in the middle of the answer. */
  cut?: boolean;
  /** Handles the request, but sends this text instead of the answer. */
  text?: string;
}

interface Connection {
  on(event: 'close', handler: () => void): void;
  close(discards: boolean): void;
}

const MAX_RECEIVED = 1000;

/** Path of the sockets. */
export const SOCKETS = '/socket.io';

/** Records the latest requests, and disturbs answers when a test asks for it. */
export class Traffic {
  readonly received: Received[] = [];
  /** Open socket connections. */
  private readonly connections = new Set<Connection>();
  private disturbances: { path: string; disturbance: Disturbance; onRequest: () => void }[] = [];

  /** Disturbs the next answers to the path, or to paths below it. Resolves when the first of them is requested. */
  disturb(path: string, disturbance: Disturbance, times = 1): Promise<void> {
    return new Promise((onRequest) => {
      for (let i = 0; i < times; i++) this.disturbances.push({ path: withSlash(path), disturbance, onRequest });
    });
  }

  readonly handle: RequestHandler = async (request, response, next) => {
    const path = GAME_PATHS.test(request.path) ? request.path.replace(GAME_PATHS, '').slice(1) : request.path;
    this.received.push({ path, data: { ...request.query, ...request.body } });
    if (this.received.length > MAX_RECEIVED) this.received.shift();
    const { delay, status, cut, text } = this.disturbanceOn(path);
    await (typeof delay === 'number' ? sleep(delay) : delay);
    if (status) return void response.status(status).end();
    if (cut) cutInHalf(response);
    if (text !== undefined) replaceAnswer(response, text);
    next();
  };

  /** Whether the next socket may be opened. `disturb(SOCKETS, …)` delays or refuses it. */
  async admits(): Promise<boolean> {
    const { delay, status } = this.disturbanceOn(SOCKETS);
    await (typeof delay === 'number' ? sleep(delay) : delay);
    return !status;
  }

  readonly watch = (connection: Connection): void => {
    this.connections.add(connection);
    connection.on('close', () => this.connections.delete(connection));
  };

  /** Cuts all open socket connections without a message to either side. */
  cutConnections(): void {
    for (const connection of this.connections) connection.close(true);
  }

  private disturbanceOn(path: string): Disturbance {
    const found = this.disturbances.find((entry) => withSlash(path).startsWith(entry.path));
    this.disturbances = this.disturbances.filter((entry) => entry !== found);
    found?.onRequest();
    return found?.disturbance ?? {};
  }
}

const withSlash = (path: string): string => path.replace(/\/*$/, '/');

/** Sends only half of the answer. Without any data, browsers would silently repeat the request. */
function cutInHalf(response: Response): void {
  const write = response.write.bind(response);
  const writeHalf = (part?: string | Buffer): boolean => {
    const bytes = Buffer.from(part ?? '');
    write(bytes.subarray(0, bytes.length / 2));
    response.socket?.destroySoon();
    return false;
  };
  Object.assign(response, { write: writeHalf, end: writeHalf });
}

function replaceAnswer(response: Response, text: string): void {
  const end = response.end.bind(response);
  const endWithText = () => {
    response.removeHeader('Content-Length');
    return end(text);
  };
  Object.assign(response, { write: () => true, end: endWithText });
}
