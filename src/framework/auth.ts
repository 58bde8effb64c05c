import type { Platform } from '../platform';
import type { Config } from './config';
import type { EventNotifier } from './event-notifier';
import type { LocalStorage } from './local-storage';
import type { Logger } from './logger';
import type { Network, RequestOptions } from './network';

/** Facebook, Google, Apple, guest (Amazon too), the maker's portal. */
export type AuthNetwork = 'fb' | 'gg' | 'aa' | 'anon' | 'pass';

export class Auth {
  constructor(
    private readonly platform: Platform,
    private readonly config: Config,
    private readonly logger: Logger,
    private readonly storage: LocalStorage,
    private readonly events: EventNotifier,
    private readonly requests: Network,
  ) {}

  getNetwork(): AuthNetwork | false {
    throw new Error('not built');
  }
  getAccessToken(): string | false {
    throw new Error('not built');
  }
  getAuthSecret(): string | false {
    throw new Error('not built');
  }
  getSignedRequest(): string | false {
    throw new Error('not built');
  }
  isAuthenticated(network?: AuthNetwork): boolean {
    throw new Error('not built');
  }
  refreshSignedRequest(value: string): void {
    throw new Error('not built');
  }
  qCheckAuthStatus(): Promise<boolean> {
    throw new Error('not built');
  }
  qAuthSaved(network: AuthNetwork): Promise<boolean> {
    throw new Error('not built');
  }
  qInitFB(): Promise<true> {
    throw new Error('not built');
  }
  qAuthFB(): Promise<boolean> {
    throw new Error('not built');
  }
  qAuthGoogle(): Promise<boolean> {
    throw new Error('not built');
  }
  qAuthApple(): Promise<boolean> {
    throw new Error('not built');
  }
  qAuthAmazon(): Promise<true> {
    throw new Error('not built');
  }
  qAuthAnon(): Promise<true> {
    throw new Error('not built');
  }
  qAuthPass(address: string, user?: string, password?: string, extraOptions?: RequestOptions): Promise<boolean> {
    throw new Error('not built');
  }
  qLogout(): Promise<true> {
    throw new Error('not built');
  }
  qWriteKeyChainEntry(key: string, namespace: string, value: string): Promise<boolean> {
    throw new Error('not built');
  }
}
