import type { Socket } from 'socket.io';
import type { World } from '../world';
import { whoseHandshake } from '../world/handshakes';

export function login(socket: Socket, world: World): void {
  socket.on('authenticate', (handshake: unknown) => {
    const player = whoseHandshake(world, handshake);
    socket.data.player = player;
    socket.emit(player ? 'auth_success' : 'auth_failure');
  });
}
