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

const TIMEOUT = 20_000;
const DATA_TYPES = ['json', 'JSON', 'jsonp', 'JSONP', 'html', 'HTML'];
const MAINTENANCE = "We're undergoing scheduled maintenance! We'll be right back.";

export type FailureKind =
  'connection_timeout' | 'connection_lost' | 'connection_zero' | 'connection_404' | 'json_parse_error' | 'unknown';
/** Everyday failures of a phone's connection, which nobody needs a report of. */
const UNREPORTED: FailureKind[] = ['connection_timeout', 'connection_lost', 'connection_zero'];

/** Flags count only when exactly true. */
export interface RequestOptions {
  /** The caller's class and operation: "QuestView.doQuest". For tracing, never sent. */
  req_id?: string;
  method?: string;
  data?: object;
  /** Milliseconds; 20000 when not given. */
  timeout?: number;
  /** Sent even while another request runs, without taking the lock. */
  ignore_lock?: boolean;
  /** Kept while the application sleeps and sent when it wakes, instead of dropped. */
  can_queue?: boolean;
  /**
   * Harmless when it comes twice: kept likewise, and an answer that the sleep has cost is asked for again. Who taps
   * once more isn't held back by one that is still under way.
   */
  repeats?: boolean;
  dont_sleep?: boolean;
  suppress_load_fn?: boolean;
  suppress_error_msg?: boolean;
  dont_track?: boolean;
  dont_parse?: boolean;
  /** The path is a whole address. */
  absolute_url?: boolean;
  /** Neither the address hook nor the data hook runs. */
  do_not_modify?: boolean;
  cache?: boolean;
  data_type?: 'json' | 'JSON' | 'jsonp' | 'JSONP' | 'html' | 'HTML';
  jsonpCallback?: string;
  /** Runs when the request is dropped, whose promise never settles. */
  on_drop?: () => void;
  /** Written by the layer. */
  rb_request_count?: number;
  /** Written by the layer: the player has gone on without the answer. */
  called_off?: boolean;
}

/** As the game server says it. */
const SESSION_OVER = { invalid: true };

interface Request {
  url: string;
  options: RequestOptions;
  success(answer: unknown): void;
  error(reason?: unknown): void;
  /** A phone that was put away may have cut its line, and says so only now. */
  has_slept?: boolean;
}

/** One request at a time. A request that is dropped never settles: never await one to unlock a screen. */
export class Network {
  debug = false;
  locked = false;
  /** Those that somebody waits for. */
  private readonly sent = new Set<Request>();
  /** The addresses of requests that took the lock, haven't ended, and could do something twice. */
  private readonly underWay = new Set<string>();
  request_count = 0;
  request_queue: Request[] = [];
  last_req_id: string | false = false;
  /** Ends the running replay of the queue. */
  private replayed: ((done: true) => void) | false = false;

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

  /** Views ask before they act on a tap. */
  isNetworkUnlocked(): boolean {
    return !this.locked;
  }

  /**
   * The player no longer waits for what is harmless twice, and their next tap is heard. Its end must neither take the
   * loading panel from what they wait for by then, nor bring up a card, nor have it asked for again.
   */
  stopWaiting(): void {
    this.locked = false;
    for (const request of this.sent) {
      const { options, error } = request;
      if (optionNotTrue(options, 'repeats') || optionTrue(options, 'suppress_load_fn')) continue;
      Object.assign(options, { repeats: false, suppress_load_fn: true, suppress_error_msg: true, called_off: true });
      // Else whoever asked would tell the player that the answer can't be read.
      request.error = () => error('abort');
    }
  }

  /** Sends what was kept while the application slept, one after the other. */
  qProcessQueue(): Promise<true> {
    for (const request of this.sent) request.has_slept = true;
    return new Promise((resolve) => {
      this.replayed = resolve;
      if (this.request_queue.length > 0) this.logger.log('Network :: Request Queue Not Empty - Processing ...');
      this.processQueueEntry();
    });
  }

  /** Sends what was kept while offline, once online again. A replay that the lost connection halted goes on. */
  resumeQueue(): void {
    if (this.request_queue.length === 0 || this.isAsleep()) return;
    this.replayed ||= () => {};
    this.processQueueEntry();
  }

  /**
   * The player has gone, and the next one must neither see nor pay what was asked for, nor wait for it: who does hears
   * that the session is over.
   */
  abandonRequests(): void {
    // The portal, where the next player may be signing in already, and the content network know no session.
    const waiting = [...this.sent].filter(({ options }) => optionNotTrue(options, 'absolute_url'));
    for (const request of waiting) this.sent.delete(request);
    this.underWay.clear();
    this.locked = false;
    this.hook(this.loading_complete_fn);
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
      // The end of any request frees the lock: it alone would let a second tap through.
      if (this.isHeld(url)) {
        options.on_drop?.();
        return;
      }
      this.locked = true;
      if (optionNotTrue(options, 'repeats')) this.underWay.add(url);
    }
    this.send(request);
  }

  private send(request: Request): void {
    const { url, options } = request;
    const settings = this.buildRequestObject(url, options);
    if (this.debug) this.logger.log(`Network :: Firing Request to ${url}. Options [${logText(settings)}]`);
    if (optionNotTrue(options, 'suppress_load_fn')) this.hook(this.loading_fn);
    if (options.req_id) this.last_req_id = options.req_id;
    const trace = this.platform.crashReports?.startTransaction(`xhr:${url}`);
    const step = trace?.startChild('doRequest');
    this.sent.add(request);
    try {
      $.ajax({
        ...settings,
        success: (answer, textStatus, xhr) => {
          // To the library an answer without content, "not modified", is a success.
          if (xhr.status === 304) return this.requestError(request, settings, xhr, textStatus);
          step?.finish();
          trace?.finish();
          this.requestSuccess(request, answer);
        },
        error: (xhr, textStatus, errorThrown) => this.requestError(request, settings, xhr, textStatus, errorThrown),
      });
    } catch (error) {
      // Data that fits no form, half an emoji for one, must not leave the lock held.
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
      url = this.hook(this.url_modification_fn, url) ?? url;
      data = this.hook(this.data_modification_fn, data) ?? data;
    }
    return {
      url,
      data,
      method: optionMatch(options, 'method', ['get', 'GET']) ? 'GET' : 'POST',
      cache: optionTrue(options, 'cache'),
      timeout: optionIsNumber(options, 'timeout') ? options.timeout : TIMEOUT,
      dataType: optionMatch(options, 'data_type', DATA_TYPES) ? options.data_type : undefined,
      jsonp: false,
      jsonpCallback: options.jsonpCallback,
      converters: { 'text json': parseJson, 'text xml': true },
    };
  }

  /** Callbacks run before the next queued request goes out, the continuations of promises after it. */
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
    this.hook(this.success_callback_fn, answer, url, options);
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
    if (!xhr.status && optionTrue(options, 'repeats') && (request.has_slept || this.isAsleep())) {
      request.has_slept = false;
      this.request_queue.push(request);
      this.resumeQueue();
      return;
    }
    const is_connected = isConnected(this.platform);
    const kind = failureKind(xhr.status, textStatus, is_connected);
    if (kind === 'json_parse_error' && xhr.responseText?.includes(MAINTENANCE)) {
      this.platform.dialogs?.alert(MAINTENANCE);
    }
    if (optionNotTrue(options, 'suppress_error_msg') && !this.isAsleep()) this.events.notify(kind, 'system');
    if (!UNREPORTED.includes(kind)) {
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
    this.hook(this.error_callback_fn, kind, url);
    request.error(textStatus);
    this.processQueueEntry();
  }

  /** The end of any request frees the lock, one that was sent past it included. */
  private unlock({ url, options }: Request): void {
    this.locked = false;
    if (optionNotTrue(options, 'ignore_lock')) this.underWay.delete(url);
    if (optionNotTrue(options, 'suppress_load_fn')) this.hook(this.loading_complete_fn);
  }

  private processQueueEntry(): void {
    if (!this.replayed) return;
    if (this.request_queue.length === 0) {
      this.replayed(true);
      this.replayed = false;
      return;
    }
    // It would be dropped. The end of the request that holds the lock leads here again.
    const [next] = this.request_queue;
    if (!next || this.isHeld(next.url)) return;
    this.request_queue.shift();
    this.doRequest(next);
  }

  private isHeld(url: string): boolean {
    return this.locked || this.underWay.has(url);
  }

  private isAsleep(): boolean {
    return this.hook(this.application_sleep_fn) === true;
  }

  /** A hook that throws is reported and counts as not there: the request goes on, and the lock comes free. */
  private hook<A extends unknown[], R>(fn: (...args: A) => R, ...args: A): R | undefined {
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
