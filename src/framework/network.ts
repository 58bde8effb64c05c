import $ from 'jquery';
import type { Platform } from '../platform';
import type { Callback } from './callback';
import type { Config } from './config';
import type { EventNotifier } from './event-notifier';
import type { Logger } from './logger';
import type { Answers, Path } from './names';
import { answerForLog, logText, parseJson } from './secrets';
import { isConnected } from './start';
import { optionIsNumber, optionIsObject, optionMatch, optionNotTrue, optionTrue } from './util';

const DEFAULT_TIMEOUT_MS = 20_000;
const DATA_TYPES = ['json', 'JSON', 'jsonp', 'JSONP', 'html', 'HTML'];
const MAINTENANCE_TEXT = "We're undergoing scheduled maintenance! We'll be right back.";

export type FailureKind =
  'connection_timeout' | 'connection_lost' | 'connection_zero' | 'connection_404' | 'json_parse_error' | 'unknown';
/** Failures that are normal on a phone and aren't worth a report. */
const UNREPORTED_FAILURES: FailureKind[] = ['connection_timeout', 'connection_lost', 'connection_zero'];

/** Flags only have an effect if they are exactly `true`. */
export interface RequestOptions {
  /** The caller's class and method, such as "QuestView.doQuest", for failure reports. It isn't sent. */
  req_id?: string;
  method?: string;
  data?: object;
  /** In milliseconds. The default is 20000. */
  timeout?: number;
  /** Sends the request even while another one is running, and without locking out others. */
  ignore_lock?: boolean;
  /** While the app sleeps or is offline, queues the request instead of dropping it. */
  can_queue?: boolean;
  /**
   * Marks a request that is safe to send twice. It is queued as with `can_queue`, and sent again if its answer got
   * lost while the app slept. A second tap may send it while the first one is still running.
   */
  repeats?: boolean;
  dont_sleep?: boolean;
  suppress_load_fn?: boolean;
  suppress_error_msg?: boolean;
  dont_track?: boolean;
  dont_parse?: boolean;
  /** The path is a complete URL instead of a path on the game server. */
  absolute_url?: boolean;
  /** Sends the address and the data as they are, without running the hooks that change them. */
  do_not_modify?: boolean;
  cache?: boolean;
  data_type?: 'json' | 'JSON' | 'jsonp' | 'JSONP' | 'html' | 'HTML';
  jsonpCallback?: string;
  /** Called when the request is dropped. Its promise never settles then. */
  on_drop?: () => void;
  /** Number of the request, set by `Network`. */
  rb_request_count?: number;
  /** Set by `Network` when the player no longer waits for the answer. */
  called_off?: boolean;
}

/** The game server's own answer after a session has ended. */
const SESSION_OVER = { invalid: true };

interface Request {
  url: string;
  options: RequestOptions;
  success(answer: unknown): void;
  error(reason?: unknown): void;
  /** The app slept during this request, so the phone may have closed its connection and not reported it yet. */
  hasSlept?: boolean;
}

/** Sends requests, one at a time. Don't await one to unlock a screen: if it is dropped, its promise never settles. */
export class Network {
  debug = false;
  locked = false;
  /** Requests whose callers still wait for an answer. */
  private readonly sent = new Set<Request>();
  /** Paths of running requests that aren't safe to send twice. */
  private readonly pathsInProgress = new Set<string>();
  request_count = 0;
  request_queue: Request[] = [];
  last_req_id: string | false = false;
  /** Resolves the promise of `qProcessQueue`. False while the queue isn't being sent. */
  private finishQueue: ((done: true) => void) | false = false;

  private loading_fn = (): void => {};
  private loading_complete_fn = (): void => {};
  private url_modification_fn = (address: string): string => address;
  private data_modification_fn = (data?: object): object | undefined => data;
  private success_callback_fn = (_answer: unknown, _path: string, _options: RequestOptions): void => {};
  private error_callback_fn = (_kind: FailureKind, _path: string): void => {};
  private application_sleep_fn = (): boolean => false;

  constructor(
    private readonly platform: Platform,
    private readonly config: Config,
    private readonly logger: Logger,
    private readonly events: EventNotifier,
  ) {}

  qAjaxRequest<P extends Path>(path: P, options?: RequestOptions): Promise<Answers[P]>;
  qAjaxRequest<A = unknown>(address: string, options: RequestOptions & { absolute_url: true }): Promise<A>;
  qAjaxRequest(url: string, options: RequestOptions = {}): Promise<unknown> {
    return new Promise((success, error) => this.doRequest({ url, options, success, error }));
  }

  ajaxRequestWithCallback<P extends Path>(
    path: P,
    options: RequestOptions = {},
    successCallback: Callback<[answer: Answers[P]]>,
    errorCallback?: Callback,
  ): void {
    this.doRequest({
      url: path,
      options,
      success: (answer) => successCallback.execute([answer as Answers[P]]),
      error: () => errorCallback?.execute(),
    });
  }

  /** Views check this before they act on a tap. */
  isNetworkUnlocked(): boolean {
    return !this.locked;
  }

  /**
   * Stops waiting for requests that are safe to repeat, so that the player's next tap works. When they end later, they
   * must not hide another request's loading panel, show an error or be sent again.
   */
  stopWaiting(): void {
    this.locked = false;
    for (const request of this.sent) {
      const { options, error } = request;
      if (optionNotTrue(options, 'repeats') || optionTrue(options, 'suppress_load_fn')) continue;
      Object.assign(options, { repeats: false, suppress_load_fn: true, suppress_error_msg: true, called_off: true });
      // Callers show an error if an answer is unreadable, but not for "abort".
      request.error = () => error('abort');
    }
  }

  /** Sends the queued requests one after the other when the app wakes up, and resolves when all have ended. */
  qProcessQueue(): Promise<true> {
    for (const request of this.sent) request.hasSlept = true;
    return new Promise((resolve) => {
      this.finishQueue = resolve;
      if (this.request_queue.length > 0) this.logger.log('Network :: Request Queue Not Empty - Processing ...');
      this.processQueueEntry();
    });
  }

  /** Sends the queued requests when the connection is back. Also continues an interrupted `qProcessQueue`. */
  resumeQueue(): void {
    if (this.request_queue.length === 0 || this.isAsleep()) return;
    this.finishQueue ||= () => {};
    this.processQueueEntry();
  }

  /**
   * Ends all requests of a player whose session is over, so that the next player doesn't see their results, pay for
   * them or wait for them.
   */
  abandonRequests(): void {
    // Requests to other servers go on: the next player may already be signing in at the portal.
    const waiting = [...this.sent].filter(({ options }) => optionNotTrue(options, 'absolute_url'));
    for (const request of waiting) this.sent.delete(request);
    this.pathsInProgress.clear();
    this.locked = false;
    this.runHook(this.loading_complete_fn);
    for (const { success } of [...waiting, ...this.request_queue.splice(0)]) success(SESSION_OVER);
    this.processQueueEntry();
  }

  getLastRequestID(): string | false {
    return this.last_req_id;
  }

  setNetworkDebugStatus(flag: boolean): void {
    this.debug = flag === true;
    this.logger.log(`Network :: ${this.debug ? 'Enabling' : 'Disabling'} Network Debug Status`);
  }

  setLoadingFunction(fn: () => void): void {
    this.logger.log('Network :: Setting Loading Function');
    this.loading_fn = fn;
  }

  setLoadedFunction(fn: () => void): void {
    this.logger.log('Network :: Setting Loading Complete Function');
    this.loading_complete_fn = fn;
  }

  setURLModificationFn(fn: (address: string) => string): void {
    this.logger.log('Network :: Setting URL Modification Function');
    this.url_modification_fn = fn;
  }

  setDataObjectModificationFn(fn: (data?: object) => object): void {
    this.logger.log('Network :: Setting Data Modification Function');
    this.data_modification_fn = fn;
  }

  setResponseCallbackFn(
    success: (answer: unknown, path: string, options: RequestOptions) => void,
    error: (kind: FailureKind, path: string) => void,
  ): void {
    this.logger.log('Network :: Setting Response Callback Function');
    this.success_callback_fn = success;
    this.error_callback_fn = error;
  }

  setApplicationSleepStatusFn(fn: () => boolean): void {
    this.logger.log('Network :: Setting Sleep Status Check Function');
    this.application_sleep_fn = fn;
  }

  initializeVariables(): void {
    this.config.setValue('base_url', this.config.fetch('framework.base_url'));
  }

  private doRequest(request: Request): void {
    const { url, options } = request;
    if (!url) {
      const trace = { url, options, last_req: this.last_req_id, req_cnt: this.request_count };
      this.logger.warn('Network :: Unable to doRequest. Invalid URL', trace);
      return;
    }
    if (optionNotTrue(options, 'dont_sleep') && this.isAsleep()) {
      this.logger.log(`Network :: Queuing request to ${url}`);
      if ((options.can_queue ?? options.repeats) === true) this.request_queue.push(request);
      else options.on_drop?.();
      return;
    }
    options.rb_request_count = this.request_count++;
    if (optionNotTrue(options, 'ignore_lock')) {
      // The lock alone would let a second tap through, since the end of any request releases it.
      if (this.isBlocked(url)) {
        options.on_drop?.();
        return;
      }
      this.locked = true;
      if (optionNotTrue(options, 'repeats')) this.pathsInProgress.add(url);
    }
    this.send(request);
  }

  private send(request: Request): void {
    const { url, options } = request;
    const settings = this.buildRequestObject(url, options);
    if (this.debug) this.logger.log(`Network :: Firing Request to ${url}. Options [${logText(settings)}]`);
    if (optionNotTrue(options, 'suppress_load_fn')) this.runHook(this.loading_fn);
    if (options.req_id) this.last_req_id = options.req_id;
    const trace = this.platform.crashReports?.startTransaction(`xhr:${url}`);
    const step = trace?.startChild('doRequest');
    this.sent.add(request);
    try {
      $.ajax({
        ...settings,
        success: (answer, textStatus, xhr) => {
          // jQuery treats "304 Not Modified" as a success, although it has no content.
          if (xhr.status === 304) return this.requestError(request, settings, xhr, textStatus);
          step?.finish();
          trace?.finish();
          this.requestSuccess(request, answer);
        },
        error: (xhr, textStatus, errorThrown) => this.requestError(request, settings, xhr, textStatus, errorThrown),
      });
    } catch (error) {
      // Some data can't be encoded, such as half an emoji. The lock must be released even then.
      this.logger.exception('Network :: Unable to send request', error);
      this.sent.delete(request);
      this.unlock(request);
      request.error(error);
      this.processQueueEntry();
    }
  }

  private buildRequestObject(path: string, options: RequestOptions): JQuery.AjaxSettings {
    let url = optionTrue(options, 'absolute_url') ? path : `${this.config.fetch('base_url') || ''}${path}`;
    let data = optionIsObject(options, 'data') ? options.data : undefined;
    if (optionNotTrue(options, 'do_not_modify')) {
      url = this.runHook(this.url_modification_fn, url) ?? url;
      data = this.runHook(this.data_modification_fn, data) ?? data;
    }
    return {
      url,
      data,
      method: optionMatch(options, 'method', ['get', 'GET']) ? 'GET' : 'POST',
      cache: optionTrue(options, 'cache'),
      timeout: optionIsNumber(options, 'timeout') ? options.timeout : DEFAULT_TIMEOUT_MS,
      dataType: optionMatch(options, 'data_type', DATA_TYPES) ? options.data_type : undefined,
      jsonp: false,
      jsonpCallback: options.jsonpCallback,
      converters: { 'text json': parseJson, 'text xml': true },
    };
  }

  /** Callbacks run before the next queued request is sent, but code that awaits a promise runs after it. */
  private requestSuccess(request: Request, received: unknown): void {
    const { url, options } = request;
    if (!this.sent.delete(request)) return;
    this.unlock(request);
    let answer = received;
    try {
      if (optionNotTrue(options, 'dont_parse') && !isRecord(received)) answer = parseJson(received);
    } catch (parse_err) {
      request.error(parse_err);
      this.events.notify('json_parse_error', 'system');
      this.logger.warn('Network :: Unable to parse response', { url, options, parse_err });
      this.processQueueEntry();
      return;
    }
    if (this.debug) this.logger.log(`Network :: Response [${logText(answerForLog(answer))}]`);
    this.runHook(this.success_callback_fn, answer, url, options);
    request.success(answer);
    this.processQueueEntry();
  }

  private requestError(
    request: Request,
    request_obj: JQuery.AjaxSettings,
    xhr: JQuery.jqXHR,
    textStatus: string,
    errorThrown?: unknown,
  ): void {
    const { url, options } = request;
    if (!this.sent.delete(request)) return;
    this.unlock(request);
    this.logger.log(`Network :: Request failed with status ${xhr.status}`);
    if (!xhr.status && optionTrue(options, 'repeats') && (request.hasSlept || this.isAsleep())) {
      request.hasSlept = false;
      this.request_queue.push(request);
      this.resumeQueue();
      return;
    }
    const is_connected = isConnected(this.platform);
    const kind = failureKind(xhr.status, textStatus, is_connected);
    if (kind === 'json_parse_error' && xhr.responseText?.includes(MAINTENANCE_TEXT)) {
      this.platform.dialogs?.alert(MAINTENANCE_TEXT);
    }
    if (optionNotTrue(options, 'suppress_error_msg') && !this.isAsleep()) this.events.notify(kind, 'system');
    if (!UNREPORTED_FAILURES.includes(kind)) {
      this.logger.warn(`Network :: Unable to complete request [${kind}]`, {
        url,
        options,
        request_obj,
        response: { status: xhr.status, statusText: xhr.statusText, answer: answerForLog(xhr.responseText) },
        textStatus,
        errorThrown,
        connection: this.platform.network?.connectionType ?? 'unknown',
        is_connected,
      });
    }
    this.runHook(this.error_callback_fn, kind, url);
    request.error(textStatus);
    this.processQueueEntry();
  }

  /** Releases the lock, even if this request was sent without taking it. */
  private unlock({ url, options }: Request): void {
    this.locked = false;
    if (optionNotTrue(options, 'ignore_lock')) this.pathsInProgress.delete(url);
    if (optionNotTrue(options, 'suppress_load_fn')) this.runHook(this.loading_complete_fn);
  }

  private processQueueEntry(): void {
    if (!this.finishQueue) return;
    if (this.request_queue.length === 0) {
      this.finishQueue(true);
      this.finishQueue = false;
      return;
    }
    // A blocked request would be dropped. This function runs again when the blocking one ends.
    const [next] = this.request_queue;
    if (!next || this.isBlocked(next.url)) return;
    this.request_queue.shift();
    this.doRequest(next);
  }

  private isBlocked(url: string): boolean {
    return this.locked || this.pathsInProgress.has(url);
  }

  private isAsleep(): boolean {
    return this.runHook(this.application_sleep_fn) === true;
  }

  /** Runs a hook. If it throws, the error is reported and the request goes on without it. */
  private runHook<A extends unknown[], R>(fn: (...args: A) => R, ...args: A): R | undefined {
    try {
      return fn(...args);
    } catch (error) {
      this.logger.exception('Network :: a hook failed', error);
      return undefined;
    }
  }
}

const isRecord = (value: unknown): boolean => typeof value === 'object' && value !== null;

function failureKind(status: number, textStatus: string, connected: boolean): FailureKind {
  if (textStatus === 'timeout') return 'connection_timeout';
  if (!status) return connected ? 'connection_zero' : 'connection_lost';
  if (status >= 400) return 'connection_404';
  if (status === 200 && textStatus === 'parsererror') return 'json_parse_error';
  return 'unknown';
}
