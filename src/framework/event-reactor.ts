import type { Callback } from './callback';
import type { Triggers } from './events';
import type { Logger } from './logger';

/** Holds callbacks that run once, when the name they wait for is triggered. */
export class EventReactor {
  pending_callbacks: Record<string, Callback<never>[]> = {};

  constructor(private readonly logger: Logger) {}

  listenFor<N extends keyof Triggers & string>(name: N, callback: Callback<Triggers[N]> | Callback): void {
    this.logger.log(`EventReactor :: Registering callback that is listenting for ${name}`);
    (this.pending_callbacks[name] ??= []).push(callback as Callback<never>);
  }

  stopListenFor(name: keyof Triggers & string): void {
    this.logger.log(`EventReactor :: De-registering callback that is listenting for ${name}`);
    delete this.pending_callbacks[name];
  }

  /** Also runs callbacks that others add under the same name meanwhile. */
  trigger<N extends keyof Triggers & string>(name: N, argument?: Triggers[N]): void {
    this.logger.log(`EventReactor :: Received Event: ${name}`);
    let callback = this.pending_callbacks[name]?.shift();
    while (callback) {
      (callback as Callback<unknown[]>).execute(argument ?? []);
      callback = this.pending_callbacks[name]?.shift();
    }
  }
}
