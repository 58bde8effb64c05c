import { loadScript } from './load-script';

/** A line to a server that talks by named events: the chat's, or that of a match. */
export interface Socket {
  readonly connected: boolean;
  /**
   * "connect" says that the line is open. "connect_error" and "disconnect" end it for good: what is sent during a
   * break would otherwise arrive later, all at once. Who still needs a line opens a new one.
   */
  on(event: string, handler: (...values: never[]) => void): void;
  /** All handlers of the event, or of all events. */
  off(event?: string): void;
  /** Has no effect for "disconnect" and the like, which the line keeps for itself: `close` ends it. */
  emit(event: string, ...values: unknown[]): void;
  close(): void;
}

export interface Sockets {
  /** Each call opens a line of its own. Fails only when there is nothing to open it with. */
  open(address: string): Promise<Socket>;
}

declare global {
  interface Window {
    connectSocket?(address: string): Socket;
  }
}

/** Its library is a script of its own, so that the game starts without it. */
export async function openSocket(address: string): Promise<Socket> {
  if (!window.connectSocket) await loadScript('scripts/sockets.js');
  if (!window.connectSocket) throw new Error('The script for sockets has none');
  return window.connectSocket(address);
}
