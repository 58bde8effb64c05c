import type { Logger } from './logger';

/** The arguments that a function still needs when the first ones are already given. */
export type RemainingArgs<Args extends unknown[], Given extends unknown[]> = Given extends [unknown, ...infer G]
  ? Args extends [unknown?, ...infer A]
    ? RemainingArgs<A, G>
    : []
  : Args;

export interface CallbackOptions<S extends object, Args extends unknown[], Given extends Partial<Args>> {
  fn: (this: S, ...args: Args) => unknown;
  scope: S;
  /** The function's first arguments. Pass an empty list if there are none: without a list, the callback never runs. */
  args: [...Given];
  cb_id?: unknown;
  /** Lets the callback run even after its view was cleaned. */
  persistent?: boolean;
}

type Scope = object & { framework?: unknown; attachCallback?(callback: Callback<never>): void };

/**
 * A function to call later, on the object that owns it. Cleaning a view disables its callbacks, so that late answers
 * and timers do nothing. `Extra` are the arguments that the caller appends.
 */
export class Callback<Extra extends unknown[] = []> {
  cb_fn: ((...args: never) => unknown) | null;
  cb_scope: Scope | null;
  cb_args: unknown[] | null;
  cb_id?: unknown;
  persistent: boolean;
  disabled = false;

  constructor(
    options: { fn: (...args: never) => unknown; scope: object; args: unknown[]; cb_id?: unknown; persistent?: boolean },
    private readonly logger: Logger,
  ) {
    this.cb_fn = options.fn;
    this.cb_scope = options.scope;
    this.cb_args = options.args;
    this.persistent = options.persistent ?? false;
    if (options.cb_id !== undefined) this.cb_id = options.cb_id;
    if (this.cb_scope) this.cb_scope.attachCallback?.(this as unknown as Callback<never>);
  }

  execute(...[extra]: Extra extends [] ? [extra?: unknown] : [extra: Extra]): void {
    const { cb_fn, cb_scope, cb_args } = this;
    if (this.disabled || typeof cb_fn !== 'function' || !Array.isArray(cb_args) || !cb_scope?.framework) return;
    try {
      const args = Array.isArray(extra) ? [...cb_args, ...extra] : cb_args;
      cb_fn.apply(cb_scope, args as never);
    } catch (error) {
      this.logger.exception('Callback :: execute :: cb_fb apply failed', error);
    }
  }

  disable(): void {
    if (this.persistent !== true) this.disabled = true;
  }

  destroy(): void {
    delete this.cb_id;
    this.cb_fn = this.cb_scope = this.cb_args = null;
  }
}
