import { randomUUID } from 'node:crypto';
import { createStore, type World } from './index';
import { addToRecord, type Player } from './player';

const handshakes = createStore((_player: Player) => randomUUID());

addToRecord((player) => ({ encoded_handshake: handshakes(player) }));

/** Finds a player by the secret from their record, with which the client opens other connections, such as the chat. */
export const playerOfHandshake = ({ players }: World, handshake: unknown): Player | undefined =>
  [...players.values()].find((player) => handshakes(player) === handshake);
