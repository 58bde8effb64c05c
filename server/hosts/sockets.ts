import type { Server as HttpServer } from 'node:http';
import { Server, type Socket } from 'socket.io';
import { socketHandlers } from '../features';
import type { Traffic } from '../traffic';
import type { World } from '../world';

/** Serves the sockets of chat and matches on the page's port, at different paths. */
export function sockets(server: HttpServer, world: World, traffic: Traffic): Server {
  const opened = new Server(server, {
    // The client uses version 3 of the protocol.
    allowEIO3: true,
    serveClient: false,
    allowRequest: async (_request, callback) => callback(null, await traffic.admits()),
  });
  opened.engine.on('connection', traffic.watch);
  for (const [path, connect] of Object.entries(socketHandlers)) {
    opened.of(path).on('connection', (socket) => {
      // Call the listeners here: an error in one would otherwise end the whole server.
      socket.use(([event, ...data]) => callListeners(socket, event, data));
      connect(socket, world);
    });
  }
  return opened;
}

function callListeners(socket: Socket, event: string, data: unknown[]): void {
  try {
    for (const listener of socket.listeners(event)) listener(...data);
  } catch (error) {
    console.error(`The message ${event} failed:`, error);
  }
}
