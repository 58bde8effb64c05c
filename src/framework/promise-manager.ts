/*
 * Holds at most one deferred, registered by other code, until resolve or reject settles it through
 * one shared path. Unless the configuration's env is "dev", every public method only logs a
 * warning.
 */
import type { Config } from './config';
import type { Logger } from './logger';

interface Deferred {
  resolve(value?: unknown): void;
  reject(reason?: unknown): void;
}

/** Lets a developer settle one promise by hand from the console. */
export class PromiseManager {
  pending_promise: Deferred | false = false;

  constructor(
    private readonly config: Config,
    private readonly logger: Logger,
  ) {}

  register(deferred: Deferred): void {
    if (!this.inDev()) return;
    // The first deferred keeps its place. The second is dropped and has to be registered again
    // once the slot is free.
    if (this.pending_promise) {
      this.logger.warn(
        'PromiseManager :: Attempting to register a 2nd promise; Registering this promise w/out resolving the current promise will lead to unpredictable behaviours',
      );
      return;
    }
    this.pending_promise = deferred;
    this.logger.log('PromiseManager :: Promise Registered');
  }

  /**
   * Forgets the deferred without settling it, so code that awaits it keeps waiting.
   */
  clear(): void {
    if (!this.inDev()) return;
    this.pending_promise = false;
    this.logger.log('PromiseManager :: Promise Cleared');
  }

  resolve(value: unknown = true): void {
    this.settle('resolve', value);
  }

  reject(value: unknown = false): void {
    this.settle('reject', value);
  }

  private settle(how: 'resolve' | 'reject', value: unknown): void {
    if (!this.inDev()) return;
    const deferred = this.pending_promise;
    if (!deferred) {
      this.logger.warn(`PromiseManager :: Attempting to ${how} a promise when no promise is registered`);
      return;
    }
    // Emptying the slot first lets code that runs during the settling register the next deferred.
    this.clear();
    deferred[how](value);
  }

  private inDev(): boolean {
    if (this.config.fetchAll().env === 'dev') return true;
    this.logger.warn('PromiseManager :: Attempting to call a PromiseManager function outside of the dev environment');
    return false;
  }
}
