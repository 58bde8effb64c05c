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
type Table<P extends Path, R> = { [K in P]: (request: R, ...ids: Ids<K>) => Answers[K] & Envelope };

export interface Route {
  path: string;
  /** Answers players only. */
  signedIn: boolean;
  answer(request: PlayerRequest, ...ids: string[]): object;
}

/** Answers to a signed-in player. */
export const answers = <P extends Path>(table: Table<P, PlayerRequest>): Route[] => routes(table, true);

/** Answers to whoever asks, signed in or not. */
export const openAnswers = <P extends Path>(table: Table<P, Request>): Route[] => routes(table, false);

const routes = (table: object, signedIn: boolean): Route[] =>
  Object.entries(table).map(([path, answer]) => ({ path, signedIn, answer }));
