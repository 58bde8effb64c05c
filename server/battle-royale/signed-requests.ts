import { randomUUID } from 'node:crypto';
import { createStore, type World } from '../world';
import type { Seat } from './lobby';

const issued = createStore((_world: World) => new Map<string, Seat>());

/**
 * Creates a signed request that lets this player into their match. Earlier ones stay valid, since the client may still
 * be using them.
 */
export function sign(world: World, seat: Seat): string {
  const sr = randomUUID();
  issued(world).set(sr, seat);
  return sr;
}

export const seatOfRequest = (world: World, sr: unknown): Seat | undefined => issued(world).get(String(sr));
