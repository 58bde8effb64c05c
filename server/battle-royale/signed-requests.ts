import { randomUUID } from 'node:crypto';
import { createStore, type World } from '../world';
import type { Seat } from './lobby';

const issued = createStore((_world: World) => new Map<string, Seat>());

/** Opens one match to one player. Those before it stay good: the client may be speaking already. */
export function sign(world: World, seat: Seat): string {
  const sr = randomUUID();
  issued(world).set(sr, seat);
  return sr;
}

export const whoseRequest = (world: World, sr: unknown): Seat | undefined => issued(world).get(String(sr));
