import { loadScript } from './load-script';

/** A connection to the chat server, or to the server of a match. Both sides send named events. */
export interface Socket {
  readonly connected: boolean;
  /**
   * "connect" means that the connection is open. After "connect_error" or "disconnect" it doesn't reconnect, because
   * everything sent meanwhile would then arrive at once: open a new connection instead.
   */
  on(event: string, handler: (...values: never[]) => void): void;
  /** Removes all handlers of the event, or of all events. */
  off(event?: string): void;
  /** Has no effect for reserved events such as "disconnect". Use `close` to end the connection. */
  emit(event: string, ...values: unknown[]): void;
  close(): void;
}

export interface Sockets {
  /** Opens a new connection. Rejects only if the socket library can't be loaded. */
  open(address: string): Promise<Socket>;
}

declare global {
  interface Window {
    connectSocket?(address: string): Socket;
  }
}

/** Loads the socket library when it is first needed, so that it doesn't delay the start of the game. */
export async function openSocket(address: string): Promise<Socket> {
  if (!window.connectSocket) await loadScript('scripts/sockets.js');
  if (!window.connectSocket) throw new Error('scripts/sockets.js has not defined connectSocket');
  return window.connectSocket(address);
}
