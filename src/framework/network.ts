import type { Platform } from '../platform';
import type { Callback } from './callback';
import type { Config } from './config';
import type { EventNotifier } from './event-notifier';
import type { Logger } from './logger';
import type { Answers, Path } from './names';

export type FailureKind =
  'connection_timeout' | 'connection_lost' | 'connection_zero' | 'connection_404' | 'json_parse_error' | 'unknown';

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
  /** Written by the layer. */
  rb_request_count?: number;
}

/** One request at a time. A request that is dropped never settles: never await one to unlock a screen. */
export class Network {
  constructor(
    private readonly platform: Platform,
    private readonly config: Config,
    private readonly logger: Logger,
    private readonly events: EventNotifier,
  ) {}

  qAjaxRequest<P extends Path>(path: P, options?: RequestOptions): Promise<Answers[P]>;
  qAjaxRequest<A = unknown>(address: string, options: RequestOptions & { absolute_url: true }): Promise<A>;
  qAjaxRequest(path: string, options?: RequestOptions): Promise<unknown> {
    throw new Error('not built');
  }

  ajaxRequestWithCallback<P extends Path>(
    path: P,
    options: RequestOptions | undefined,
    successCallback: Callback<[answer: Answers[P]]>,
    errorCallback?: Callback,
  ): void {
    throw new Error('not built');
  }

  isNetworkUnlocked(): boolean {
    throw new Error('not built');
  }
  qProcessQueue(): Promise<true> {
    throw new Error('not built');
  }
  getLastRequestID(): string | false {
    throw new Error('not built');
  }
  setNetworkDebugStatus(flag: boolean): void {
    throw new Error('not built');
  }
  setLoadingFunction(fn: () => void): void {
    throw new Error('not built');
  }
  setLoadedFunction(fn: () => void): void {
    throw new Error('not built');
  }
  setURLModificationFn(fn: (address: string) => string): void {
    throw new Error('not built');
  }
  setDataObjectModificationFn(fn: (data?: object) => object): void {
    throw new Error('not built');
  }
  setResponseCallbackFn(
    success: (answer: unknown, path: string, options: RequestOptions) => void,
    error: (kind: FailureKind, path: string) => void,
  ): void {
    throw new Error('not built');
  }
  setApplicationSleepStatusFn(fn: () => boolean): void {
    throw new Error('not built');
  }
  initializeVariables(): void {
    throw new Error('not built');
  }
}
