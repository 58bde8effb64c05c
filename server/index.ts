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
  /**
   * Port of the server. By default, a free one is chosen. The client only starts automatically on ports 8000 to 8999.
   */
  port?: number;
  /** Device to emulate. It stores its data in `folder`; without one, the data is lost when the server ends. */
  device?: DeviceTarget;
  folder?: string;
  /** Folder with the files of the content network. By default, those of the last build. */
  content?: string;
}

export interface LocalServer {
  url: string;
  world: World;
  /** Records requests, and lets tests disturb answers. */
  traffic: Traffic;
  close(): Promise<void>;
}

/** Starts the page, the game server and the services around it, all on one port. */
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
  const socketServer = sockets(server, world, traffic);
  const usedPort = await listen(server, port ? [port] : randomPorts());
  return {
    url: `http://localhost:${usedPort}`,
    world,
    traffic,
    async close() {
      // Close the sockets first: the server would wait for them.
      const closed = socketServer.close();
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

/** Listens on the first free port of the list and returns it. */
async function listen(server: Server, [port, ...others]: number[]): Promise<number> {
  try {
    await once(server.listen(port, 'localhost'), 'listening');
    return port as number;
  } catch (error) {
    if (others.length) return listen(server, others);
    throw error;
  }
}

/** Returns random ports, so that parallel tests seldom try the same ones. */
function randomPorts(): number[] {
  const first = 8000 + Math.floor(Math.random() * 900);
  return Array.from({ length: 100 }, (_, index) => first + index);
}
