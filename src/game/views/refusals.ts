import { isRecord } from '../plugins/is-record';
import { flagIn, isEmpty } from './server-values';

/** What came of a request, and the words for it. Any may be refused. */
export interface RequestResult {
  txn?: unknown;
  msg?: string;
}

/** Why the server says no. Not every refusal has words. */
export type Refusal = Pick<RequestResult, 'msg'>;

/** What an answer has to bring to be more than a refusal: one of its fields, or what a function finds in it. */
export type Expected<A, K extends string = string, T = unknown> = K | ((answer: A) => T);

export type FieldOf<A> = A extends unknown ? keyof A & string : never;

type Solid<T> = Exclude<T, undefined | null | false | ''>;

/** What was found; the answer itself, where nothing in particular was asked for. */
export type Received<A, K extends string, T> = [T] extends [never]
  ? [K] extends [never]
    ? A
    : Solid<A extends { [Field in K]?: infer Value } ? Value : never>
  : Solid<T>;

type Part = Record<string, unknown>;

/** Where an answer says what came of it, beside its top: also "quest_response" and alike. */
const PART = /^(.+_)?response$|^result$/;
const FLAGS = ['txn', 'txn_result', 'result'];
const WORDS = ['msg', 'message', 'mobile_error', 'resp', 'lottery_error_msg'];
/** What any answer may carry beside what was asked for. */
const BESIDE = ['user', 'notifications', 'signed_request', 'network_updates', 'abort_execution', ...WORDS];

const partsOf = (answer: unknown): Part[] =>
  isRecord(answer) ? [answer, ...Object.keys(answer).map((key) => PART.test(key) && answer[key])].filter(isRecord) : [];

const refuses = (part: Part): boolean => FLAGS.some((flag) => flagIn(part[flag]) === false);

/**
 * Why the server says no, if it does: at the top of an answer or in a part of it, in so many words or only by leaving
 * out what was asked for.
 */
export function refusalIn(answer: unknown, wanted: Expected<never> = isRecord): Refusal | undefined {
  const isRefused = partsOf(answer).some(refuses) || isEmpty(findExpected(answer, wanted));
  return isRefused ? { msg: messageIn(answer) } : undefined;
}

export function findExpected(answer: unknown, wanted?: Expected<never>): unknown {
  if (typeof wanted !== 'function') return wanted ? (answer as Part | null)?.[wanted] : answer;
  try {
    return wanted(answer as never);
  } catch {
    // Half an answer: what it should stand in is missing.
    return undefined;
  }
}

/** The server's words, if it has any. Those of a part that says no come first. */
export function messageIn(answer: unknown): string | undefined {
  const parts = partsOf(answer);
  const words = [...parts.filter(refuses), ...parts].flatMap((part) => WORDS.map((word) => part[word]).map(textIn));
  return words.find((text): text is string => typeof text === 'string' && text !== '');
}

/** With its kind beside it: { err: "no_shots", msg: "…" } */
const textIn = (words: unknown): unknown => (isRecord(words) ? words.msg : words);

/** Whether the server says yes, or whatever else beside words. */
export const hasContent = (answer: unknown): boolean =>
  partsOf(answer).some((part) =>
    Object.entries(part).some(
      ([key, value]) => !BESIDE.includes(key) && !(PART.test(key) && typeof value === 'object'),
    ),
  );

/** There may be nothing to show, but words in place of it are a refusal. */
export const hasMoreThanMessage = (answer: unknown): boolean =>
  isRecord(answer) && (hasContent(answer) || !messageIn(answer));
