import type { Socket } from 'socket.io';
import type { World } from '../world';
import { whoseHandshake } from '../world/handshakes';

/** Here the server speaks first. */
export function login(socket: Socket, world: World): void {
  socket.on('auth_user', (handshake: unknown) => {
    const player = whoseHandshake(world, handshake);
    socket.data.player = player;
    if (player) socket.emit('authUserResponse');
  });
  socket.emit('mounted');
}
