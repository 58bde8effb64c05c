// Features define their answers to the client in tables of paths and short handlers.
//
//   export const quests = answers({
//     'load_quest/': ({ player }) => ({ quests: openQuests(player) }),
//     'do_quest/:quest': ({ player }, quest) => doQuest(player, Number(quest)),
//   });
//
// The answers have the types that the client reads, so a missing field doesn't compile. Changes to the player are sent
// back automatically.

import type { Answers, Path } from '../src/framework/names';
import type { Envelope } from '../src/game/application/answers';
import type { World } from './world';
import type { Player } from './world/player';

export type Field = string | Field[] | { [key: string]: Field };

export interface Request {
  world: World;
  /** Fields of the form, including lists and records. */
  data: Record<string, Field | undefined>;
  /** Returns a field as text, or an empty text if it is missing. */
  text(field: string): string;
}

export interface PlayerRequest extends Request {
  player: Player;
}

/** One text for each parameter of a path: 'do_help_attack/:user/:target' has two. */
type Ids<P extends string> = P extends `${string}:${string}/${infer Rest}`
  ? [string, ...Ids<Rest>]
  : P extends `${string}:${string}`
    ? [string]
    : [];
/** An answer with the common fields, unless the answer defines one of them itself. */
type Whole<A> = A & Omit<Envelope, keyof A>;
type Table<P extends Path, R> = { [K in P]: (request: R, ...ids: Ids<K>) => Whole<Answers[K]> };

/** Any fields of an answer, and of the records in it. */
type Part<A> = { [F in keyof A]?: A[F] extends readonly unknown[] | undefined ? A[F] : Partial<A[F]> };
type Parts<P extends Path> = { [K in P]: (request: PlayerRequest) => Part<Answers[K] & Envelope> };

export interface Route {
  path: string;
  /** Whether the route only adds fields to the answer of another feature. */
  isExtension?: true;
  /** Whether the route requires a signed-in player. */
  signedIn: boolean;
  answer(request: PlayerRequest, ...ids: string[]): object;
}

/** Defines answers for signed-in players. */
export const answers = <P extends Path>(table: Table<P, PlayerRequest>): Route[] => routes(table, true);

/** Defines answers that don't require a sign-in. */
export const publicAnswers = <P extends Path>(table: Table<P, Request>): Route[] => routes(table, false);

/**
 * Adds fields to the answers of another feature. The path ends before its first parameter. Lists and records are merged;
 * for all other values the last one counts.
 *
 *   export const newsAtHome = extendAnswers({ 'get_polled_data/': ({ player }) => ({ notifications: { feed_count: 2 } }) });
 */
export const extendAnswers = <P extends Path>(table: Parts<P>): Route[] =>
  routes(table, true).map((route) => ({ ...route, isExtension: true }));

const routes = (table: object, signedIn: boolean): Route[] =>
  Object.entries(table).map(([path, answer]) => ({ path, signedIn, answer }));
