// A game server for tests. It only replaces the network, so requests still go through the client's own code:
//
//   const server = serve({ 'load_quest/': { quests: [] }, 'do_quest/7': ({ data }) => ... });
//   button.click();
//   await server.idle();
//   expect(server.requests).toEqual([{ method: 'POST', path: 'load_quest/', data: {} }]);
import $ from 'jquery';
import type { Answers } from '../framework/names';

interface SentRequest {
  method: string;
  /** The path after the base URL, or the whole URL if it is on another server. */
  path: string;
  /** Form fields by name: "ids[]" holds a list, "item[id]" a text. */
  data: Record<string, string | string[]>;
}

type Reply<A> = A | Failure | ((request: SentRequest) => A | Failure | Promise<A | Failure>);
/** Answers by path. Requests to other servers are really sent unless they are listed here too. */
export type Replies = { [P in keyof Answers]?: Reply<Answers[P]> } & {
  [address: `http${string}` | `/${string}`]: Reply<object | string>;
};

export interface GameServer {
  /** Can be changed at any time. */
  answers: Replies;
  requests: SentRequest[];
  /** Waits until all requests are answered, including those that follow from answers. */
  idle(): Promise<void>;
}

class Failure {
  constructor(
    readonly status: number,
    readonly text: string,
    readonly type = 'application/json',
  ) {}
}
export const fails = (status: number, text = ''): Failure => new Failure(status, text);
/** Answers with text instead of JSON. */
export const garbled = (text: string, type?: string): Failure => new Failure(200, text, type);
export const timesOut = new Failure(0, '');

/** Delays the answer until the test calls `release`. */
export function held<A>(answer: A): (() => Promise<A>) & { release(): void } {
  let release = () => {};
  const released = new Promise<A>((resolve) => {
    release = () => resolve(answer);
  });
  return Object.assign(() => released, { release });
}

/** Takes the phone offline when the request arrives, so that its answer gets lost. `reconnect` ends that. */
export function breaksConnection(): (() => Failure) & { reconnect(): Promise<void> } {
  const setOffline = (isOffline: boolean) => window.framework?.setApplicationSleepStatusFn(() => isOffline);
  const reply = () => {
    setOffline(true);
    return timesOut;
  };
  const reconnect = () => {
    setOffline(false);
    window.framework?.resumeRequestQueue();
    return idle();
  };
  return Object.assign(reply, { reconnect });
}

/** Requests without an answer yet. */
const openRequests = new Set<SentRequest>();
let server: GameServer | undefined;

export function serve(answers: Replies): GameServer {
  if (!baseAddress()) window.framework?.setConfig('base_url', 'http://game.test/');
  openRequests.clear();
  server = { answers, requests: [], idle };
  return server;
}

/** Drops the answers to requests that are still open. */
export const ignoreOpenRequests = (): void => openRequests.clear();

/** Returns the paths of all requests so far, in order. */
export const requestedPaths = (): string[] => (server?.requests ?? []).map(({ path }) => path);

const baseAddress = () => window.framework?.config('base_url') || '';

export async function idle(): Promise<void> {
  do await nextTask();
  while (openRequests.size > 0);
}

/** Waits for the next task. A timeout wouldn't work, because tests may have stopped the clock. */
function nextTask(): Promise<unknown> {
  const { port1, port2 } = new MessageChannel();
  return new Promise((resolve) => {
    port1.onmessage = resolve;
    port2.postMessage(0);
  });
}

$.ajaxTransport('+* +script', ({ url = '', type = '', data }) => {
  const base = baseAddress();
  const [address = '', query] = url.split('?');
  const path = address.startsWith(base) ? address.slice(base.length) : address;
  const known = server && Object.hasOwn(server.answers, path);
  if (!server || (!known && path === address)) return;

  const request: SentRequest = { method: type, path, data: fields(query ?? String(data ?? '')) };
  const reply = (server.answers as Record<string, Reply<unknown>>)[path];
  server.requests.push(request);
  if (!known) console.error(`The test gives no answer to ${path}`);
  return {
    send(_headers, complete) {
      openRequests.add(request);
      answer(known ? reply : fails(404), request).then((result) => {
        // The page that sent the request is gone.
        if (!openRequests.delete(request)) return;
        if (result === timesOut) complete(0, 'timeout');
        else complete(result.status, 'error', { text: result.text }, `Content-Type: ${result.type}`);
      });
    },
    abort: () => openRequests.delete(request),
  };
});

async function answer(reply: Reply<unknown>, request: SentRequest): Promise<Failure> {
  const result = await (typeof reply === 'function' ? reply(request) : reply);
  if (result instanceof Failure) return result;
  return typeof result === 'string' ? garbled(result, 'text/html') : garbled(JSON.stringify(result));
}

function fields(form: string): SentRequest['data'] {
  const params = new URLSearchParams(form);
  // jQuery adds this parameter to GET requests to avoid the cache.
  params.delete('_');
  return Object.fromEntries(
    [...new Set(params.keys())].map((name) => [
      name,
      name.endsWith('[]') ? params.getAll(name) : (params.get(name) ?? ''),
    ]),
  );
}
