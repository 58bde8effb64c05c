import type { ChatRequests } from '../../src/game/chat/engine/protocol';
import type { ChatConnection } from './connection';

/** Functions that answer the client's requests, by request. They get the session of the player who sent it. */
export type Handlers<Session> = {
  [Request in keyof ChatRequests]?: (session: Session, ...args: Parameters<ChatRequests[Request]>) => void;
};

/** Answers the requests from the session's connection. */
export function serve<S extends { connection: ChatConnection }>(session: S, handlers: Handlers<S>): void {
  for (const [request, handle] of Object.entries<(session: S, ...args: never) => void>(handlers)) {
    session.connection.on(request as keyof ChatRequests, (...args: never) => handle(session, ...args));
  }
}
