import { randomUUID } from 'node:crypto';
import { keep, type World } from './index';
import { addToRecord, type Player } from './player';

const handshakes = keep((_player: Player) => randomUUID());

addToRecord((player) => ({ encoded_handshake: handshakes(player) }));

/** What the game server has told its player only opens the other connections, such as the chat's. */
export const whoseHandshake = ({ players }: World, handshake: unknown): Player | undefined =>
  [...players.values()].find((player) => handshakes(player) === handshake);
