import { once } from 'node:events';
import { createServer as createHttpServer, type Server } from 'node:http';
import express, { type ErrorRequestHandler, type RequestHandler } from 'express';
import type { DeviceTarget } from './device';
import { GAME_PATHS } from './hosts/addresses';
import { contentNetwork } from './hosts/content-network';
import { facebook } from './hosts/facebook';
import { game } from './hosts/game';
import { page } from './hosts/page';
import { sockets } from './hosts/sockets';
import { Traffic } from './traffic';
import { World } from './world';

export interface Options {
  /** Any free one where none is given. The client starts by itself only on those from 8000 to 8999. */
  port?: number;
  /** The device to emulate. What it stores lies in `folder`; without one it is new, and forgotten afterwards. */
  device?: DeviceTarget;
  folder?: string;
  /** What the content network holds, instead of what was built. */
  content?: string;
}

export interface LocalServer {
  url: string;
  world: World;
  /** What was asked, and what is to go wrong. */
  traffic: Traffic;
  close(): Promise<void>;
}

/** The page, the game server and the services around it, all on one port. */
export async function createServer({ port, device, folder, content }: Options = {}): Promise<LocalServer> {
  const world = new World();
  const traffic = new Traffic();
  const app = express();
  app.set('query parser', 'extended');
  app.use(express.urlencoded({ extended: true, limit: '1mb' }), traffic.handle);
  if (device) {
    const { deviceRoutes } = await import('./device');
    app.use(deviceRoutes(device, folder));
  }
  app.use(GAME_PATHS, game(world));
  app.use(contentNetwork(content), facebook(), page(device), unknownPath, failure);

  const server = createHttpServer(app);
  const lines = sockets(server, world, traffic);
  const taken = await listen(server, port ? [port] : somePorts());
  return {
    url: `http://localhost:${taken}`,
    world,
    traffic,
    async close() {
      // Ends the sockets, or the server would wait for them, and then the server.
      const closed = lines.close();
      server.closeAllConnections();
      await closed;
    },
  };
}

const unknownPath: RequestHandler = (request, response) => {
  console.error(`No answer to ${request.method} ${request.originalUrl}`);
  response.sendStatus(404);
};

const failure: ErrorRequestHandler = (error, request, response, _next) => {
  console.error(`${request.method} ${request.originalUrl} failed:`, error);
  response.sendStatus(error.status ?? 500);
};

/** Takes the first of the ports that is free. */
async function listen(server: Server, [port, ...others]: number[]): Promise<number> {
  try {
    await once(server.listen(port, 'localhost'), 'listening');
    return port as number;
  } catch (error) {
    if (others.length) return listen(server, others);
    throw error;
  }
}

/** Tests that run side by side seldom ask for the same. */
function somePorts(): number[] {
  const first = 8000 + Math.floor(Math.random() * 900);
  return Array.from({ length: 100 }, (_, index) => first + index);
}
