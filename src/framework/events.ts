// The channels and their events. A feature adds its events to a channel, or a channel of its own:
//
//   declare module '../../framework/events' {
//     interface AppEvents { quest_completed: { quest_id: number } }
//   }

/** An event that carries nothing; its subscribers get an empty record. */
export type NoData = undefined;

export interface AuthFailure {
  login_type: string;
  event: 'auth_fail';
  /** "invalid_token", "login_failed", or the failure of the request. */
  error?: unknown;
}

// biome-ignore lint/suspicious/noEmptyInterface: features fill it
export interface GlobalEvents {}

export interface AppEvents {
  user_authenticated: NoData;
  auth_fail: AuthFailure;
  user_logout: NoData;
  branch_boot_initialized: NoData;
  branch_resume_initialized: NoData;
}

export interface SystemEvents {
  app_activating: NoData;
  app_resigning: NoData;
  app_attribution_loaded: NoData;
  keyboard_will_show: { height: number };
  keyboard_did_hide: NoData;
  connection_timeout: NoData;
  connection_lost: NoData;
  connection_zero: NoData;
  connection_404: NoData;
  json_parse_error: NoData;
  unknown: NoData;
}

export interface EventChannels {
  global: GlobalEvents;
  app: AppEvents;
  system: SystemEvents;
}

export type Channel = keyof EventChannels;
export type EventName<C extends Channel> = keyof EventChannels[C] & string;
export type EventData<C extends Channel, E extends EventName<C>> = EventChannels[C][E];

/** What `notify` takes after the channel: nothing for an event that carries nothing. */
export type DataArgs<D> = undefined extends D ? [data?: D] : [data: D];

/**
 * The arguments of `handleEvent` of a subscriber to these channels. Taken apart in the
 * signature, the name tells the type of the data:
 *   handleEvent(...[event, data]: EventOn<'app'>)
 */
export type EventOn<C extends Channel> = {
  [K in C]: { [E in EventName<K>]: [event: E, data: EventChannels[K][E]] }[EventName<K>];
}[C];

export interface Subscriber<C extends Channel = Channel> {
  handleEvent(...args: EventOn<C>): void;
}

/** One-shot triggers, each with the argument list that its callbacks get. */
export interface Triggers {
  [name: string]: unknown[];
}
