// The channels and their events. Features can add events to a channel, or a channel of their own:
//
//   declare module '../../framework/events' {
//     interface AppEvents { quest_completed: { quest_id: number } }
//   }

/** Marks an event without data. Its subscribers receive an empty object. */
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

/** The arguments of `notify` after the channel: the event's data, if it has any. */
export type DataArgs<D> = undefined extends D ? [data?: D] : [data: D];

/**
 * The arguments of `handleEvent` for subscribers to these channels. If the signature destructures them, checking the
 * event also narrows the type of its data:
 *   handleEvent(...[event, data]: EventOn<'app'>)
 */
export type EventOn<C extends Channel> = {
  [K in C]: { [E in EventName<K>]: [event: E, data: EventChannels[K][E]] }[EventName<K>];
}[C];

export interface Subscriber<C extends Channel = Channel> {
  handleEvent(...args: EventOn<C>): void;
}

/** The names that can be triggered, each with the arguments that its callbacks receive. */
export interface Triggers {
  [name: string]: unknown[];
}
