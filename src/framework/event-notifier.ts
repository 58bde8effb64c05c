import type { Config } from './config';
import type { Channel, DataArgs, EventChannels, EventName, GlobalEvents, Subscriber } from './events';
import type { Logger } from './logger';
import { logText } from './secrets';

type Handler = { handleEvent(event: string, data: unknown): void; view_id?: unknown; view_name?: unknown };

/** Returns a view's name and id for the log. Other subscribers have no name. */
const nameOf = ({ view_id, view_name }: Handler): string => (view_id && view_name ? `${view_name}[${view_id}]` : '');

export class EventNotifier {
  channel_subscribers: Record<string, Handler[]> = { global: [] };

  constructor(
    private readonly config: Config,
    private readonly logger: Logger,
  ) {}

  subscribe<C extends Channel = 'global'>(subscriber: Subscriber<C>, channels?: C | readonly C[] | null): void {
    const handler = subscriber as Handler;
    const names: readonly string[] = [channels ?? 'global'].flat();
    for (const name of names) {
      const list = (this.channel_subscribers[name] ??= []);
      if (list.includes(handler)) continue;
      list.push(handler);
      this.logger.log(`EventNotifier :: Registering subscriber ${nameOf(handler)} on ${names.join(',')}`);
    }
  }

  unsubscribe(subscriber: object, channels?: Channel | readonly Channel[] | null): void {
    const handler = subscriber as Handler;
    const names: readonly string[] = channels ? [channels].flat() : Object.keys(this.channel_subscribers);
    this.logger.log(`EventNotifier :: Unsubcribing subscriber ${nameOf(handler)} from ${names.join(',')}`);
    for (const name of names) {
      const list = this.channel_subscribers[name];
      if (list) this.channel_subscribers[name] = list.filter((other) => other !== handler);
    }
  }

  notify(event: keyof GlobalEvents): void;
  notify<C extends Channel, E extends EventName<C>>(event: E, channel: C, ...data: DataArgs<EventChannels[C][E]>): void;
  notify(event: string, channel: string | null = 'global', data: unknown = {}): void {
    const subscribers = this.channel_subscribers[channel ?? 'global'];
    if (!subscribers) return;
    const logs = this.logger.console_log && this.config.fetch('framework.notify_events') !== 'false';
    if (logs) this.logger.log(`EventNotifier :: ${event} on ${channel} ${logText(data)}`);
    for (const subscriber of [...subscribers]) {
      // A subscriber before this one may have unsubscribed it, for example by cleaning a view.
      if (!this.channel_subscribers[channel ?? 'global']?.includes(subscriber)) continue;
      const name = logs && nameOf(subscriber);
      if (name) this.logger.log(`EventNotifier :: Notifying ${name} of event: ${event}`);
      try {
        subscriber.handleEvent(event, data);
      } catch (error) {
        this.logger.exception(`EventNotifier :: ${event} on ${channel} failed in a subscriber`, error);
      }
    }
  }

  fetchSubscibers(): Record<string, object[]> {
    return this.channel_subscribers;
  }
}
