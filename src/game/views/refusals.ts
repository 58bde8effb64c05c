import { isRecord } from '../plugins/is-record';
import { flagIn, isEmpty } from './server-values';

/** The server's yes or no to a request, with a message for the player. Any request can be refused. */
export interface RequestResult {
  txn?: unknown;
  msg?: string;
}

/** The reason why the server refused a request. Some refusals have no message. */
export type Refusal = Pick<RequestResult, 'msg'>;

/** What an answer must contain to count as a success: the name of a field, or a function that returns the content. */
export type Expected<A, K extends string = string, T = unknown> = K | ((answer: A) => T);

export type FieldOf<A> = A extends unknown ? keyof A & string : never;

type Present<T> = Exclude<T, undefined | null | false | ''>;

/** The expected content, or the whole answer if nothing particular was expected. */
export type Received<A, K extends string, T> = [T] extends [never]
  ? [K] extends [never]
    ? A
    : Present<A extends { [Field in K]?: infer Value } ? Value : never>
  : Present<T>;

type AnswerPart = Record<string, unknown>;

/**
 * Keys of the parts that can hold the result, such as "response" or "quest_response". The top level can hold it too.
 */
const RESULT_KEY = /^(.+_)?response$|^result$/;
const SUCCESS_FLAGS = ['txn', 'txn_result', 'result'];
const MESSAGE_KEYS = ['msg', 'message', 'mobile_error', 'resp', 'lottery_error_msg'];
/** Fields that any answer may have in addition to what was requested. */
const ENVELOPE_KEYS = [
  'user',
  'notifications',
  'signed_request',
  'network_updates',
  'abort_execution',
  ...MESSAGE_KEYS,
];

const partsOf = (answer: unknown): AnswerPart[] =>
  isRecord(answer)
    ? [answer, ...Object.keys(answer).map((key) => RESULT_KEY.test(key) && answer[key])].filter(isRecord)
    : [];

const isRefusedIn = (part: AnswerPart): boolean => SUCCESS_FLAGS.some((flag) => flagIn(part[flag]) === false);

/**
 * Returns the refusal in an answer, if there is one: some part of the answer says no, or the expected content is missing.
 */
export function refusalIn(answer: unknown, wanted: Expected<never> = isRecord): Refusal | undefined {
  const isRefused = partsOf(answer).some(isRefusedIn) || isEmpty(findExpected(answer, wanted));
  return isRefused ? { msg: messageIn(answer) } : undefined;
}

export function findExpected(answer: unknown, wanted?: Expected<never>): unknown {
  if (typeof wanted !== 'function') return wanted ? (answer as AnswerPart | null)?.[wanted] : answer;
  try {
    return wanted(answer as never);
  } catch {
    // The answer is incomplete: a record that the function reads is missing.
    return undefined;
  }
}

/** Returns the server's message, if there is one. A part of the answer that says no takes precedence. */
export function messageIn(answer: unknown): string | undefined {
  const parts = partsOf(answer);
  const messages = [...parts.filter(isRefusedIn), ...parts].flatMap((part) =>
    MESSAGE_KEYS.map((key) => part[key]).map(messageTextOf),
  );
  return messages.find((text): text is string => typeof text === 'string' && text !== '');
}

/** Some messages come with a code: { err: "no_shots", msg: "…" } */
const messageTextOf = (message: unknown): unknown => (isRecord(message) ? message.msg : message);

/** Returns whether the answer contains anything besides messages and the fields that any answer may have. */
export const hasContent = (answer: unknown): boolean =>
  partsOf(answer).some((part) =>
    Object.entries(part).some(
      ([key, value]) => !ENVELOPE_KEYS.includes(key) && !(RESULT_KEY.test(key) && typeof value === 'object'),
    ),
  );

/** An answer may be empty, but one with only a message is a refusal. */
export const hasMoreThanMessage = (answer: unknown): boolean =>
  isRecord(answer) && (hasContent(answer) || !messageIn(answer));
