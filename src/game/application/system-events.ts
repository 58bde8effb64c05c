import type { EventOn } from '../../framework/events';
import type { Orrin } from './index';

/** News from the channels "app" and "system", and the cards for a lost connection. */
export const systemEvents = {
  handleEvent(this: Orrin, ...args: EventOn<'app' | 'system'>): void {
    throw new Error('not built');
  },

  toggleConnectionCard(this: Orrin, connected: boolean): void {
    throw new Error('not built');
  },

  display404Card(this: Orrin): void {
    throw new Error('not built');
  },

  displayCORSCard(this: Orrin): void {
    throw new Error('not built');
  },

  displayTimeoutCard(this: Orrin): void {
    throw new Error('not built');
  },

  displayJSONParseErrorCard(this: Orrin): void {
    throw new Error('not built');
  },
};
