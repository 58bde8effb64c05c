// How a feature answers the client: one table of paths beside short handlers.
//
//   export const quests = answers({
//     'load_quest/': ({ player }) => ({ quests: journal(player).open }),
//     'do_quest/:quest': ({ player }, quest) => doQuest(player, Number(quest)),
//   });
//
// The answers have the types that the client reads; a missing field doesn't compile. Whatever a handler
// changes in the player travels back by itself.

import type { Answers, Path } from '../src/framework/names';
import type { Envelope } from '../src/game/application/answers';
import type { World } from './world';
import type { Player } from './world/player';

export type Field = string | Field[] | { [key: string]: Field };

export interface Request {
  world: World;
  /** The form's fields, lists and records included. */
  data: Record<string, Field | undefined>;
  /** One field as text, empty when it is missing. */
  text(field: string): string;
}

export interface PlayerRequest extends Request {
  player: Player;
}

/** The marked parts of a path: 'do_help_attack/:user/:target' gives two. */
type Ids<P extends string> = P extends `${string}:${string}/${infer Rest}`
  ? [string, ...Ids<Rest>]
  : P extends `${string}:${string}`
    ? [string]
    : [];
/** Some say why not in a way of their own. */
type Whole<A> = A & Omit<Envelope, keyof A>;
type Table<P extends Path, R> = { [K in P]: (request: R, ...ids: Ids<K>) => Whole<Answers[K]> };

/** A part of an answer, and of the records in it. */
type Part<A> = { [F in keyof A]?: A[F] extends readonly unknown[] | undefined ? A[F] : Partial<A[F]> };
type Parts<P extends Path> = { [K in P]: (request: PlayerRequest) => Part<Answers[K] & Envelope> };

export interface Route {
  path: string;
  /** Only adds to what another feature answers. */
  isExtension?: true;
  /** Answers players only. */
  signedIn: boolean;
  answer(request: PlayerRequest, ...ids: string[]): object;
}

/** Answers to a signed-in player. */
export const answers = <P extends Path>(table: Table<P, PlayerRequest>): Route[] => routes(table, true);

/** Answers to whoever asks, signed in or not. */
export const publicAnswers = <P extends Path>(table: Table<P, Request>): Route[] => routes(table, false);

/**
 * What a feature adds to the answer of another. The path goes up to the first marked part. Lists and records are
 * joined; of anything else the last word counts.
 *
 *   export const newsAtHome = extendAnswers({ 'get_polled_data/': ({ player }) => ({ notifications: { feed_count: 2 } }) });
 */
export const extendAnswers = <P extends Path>(table: Parts<P>): Route[] =>
  routes(table, true).map((route) => ({ ...route, isExtension: true }));

const routes = (table: object, signedIn: boolean): Route[] =>
  Object.entries(table).map(([path, answer]) => ({ path, signedIn, answer }));
