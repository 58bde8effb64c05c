import type { Server as HttpServer } from 'node:http';
import { Server, type Socket } from 'socket.io';
import { socketHandlers } from '../features';
import type { Traffic } from '../traffic';
import type { World } from '../world';

/** The chat and the matches, on the port of the page. The path of an address keeps them apart. */
export function sockets(server: HttpServer, world: World, traffic: Traffic): Server {
  const opened = new Server(server, {
    // The version that the client speaks.
    allowEIO3: true,
    serveClient: false,
    allowRequest: async (_request, settle) => settle(null, await traffic.admits()),
  });
  opened.engine.on('connection', traffic.watch);
  for (const [path, welcome] of Object.entries(socketHandlers)) {
    opened.of(path).on('connection', (socket) => {
      // In place of the library, which lets what a listener throws end the whole server.
      socket.use(([event, ...said]) => hear(socket, event, said));
      welcome(socket, world);
    });
  }
  return opened;
}

function hear(socket: Socket, event: string, said: unknown[]): void {
  try {
    for (const listener of socket.listeners(event)) listener(...said);
  } catch (error) {
    console.error(`The message ${event} failed:`, error);
  }
}
