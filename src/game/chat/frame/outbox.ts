import _ from 'underscore';
import type { Socket } from '../../../platform';
import { player } from '../../application';
import { plainTextOf } from '../../application/formatting/plain-text';
import type { ChatMessage } from '../../shell/chat';
import { isSameId, numberIn } from '../../views/server-values';
import { chatEngine } from '../screens';

interface SentMessage {
  /** The text as the player typed it. */
  text: string;
  /** The text as it was sent, without markup. */
  plain: string;
  /** The room or group, by the name that the composer uses. */
  board: string;
  /** Server time, in seconds, of the player's previous message there. */
  since: number;
}

interface PendingMessage extends SentMessage {
  /** The connection on which the message was sent. */
  connection: Socket | false;
  /** A history was requested after this message. The server has handled the message by the time that history comes. */
  isBeforeHistory?: boolean;
}

export const isOwn = ({ u_id }: ChatMessage): boolean => isSameId(u_id, player().get('u_id'));

/**
 * Messages that were sent but not yet confirmed or refused. A broken connection accepts messages for a while, so only
 * the next history tells which of them arrived.
 */
export class Outbox {
  /** Starting with the oldest. */
  private pending: PendingMessage[] = [];

  add(message: SentMessage): void {
    this.pending.push({ ...message, connection: chatEngine().chat_socket });
  }

  /** Removes the message that the server has just shown to the room, and all earlier ones on the same connection. */
  confirm(shown: ChatMessage): void {
    const current = this.pending.filter(isOnCurrentConnection);
    // If no text matches, the server has changed the words. The message is the oldest one then.
    const index = Math.max(0, current.findIndex(isShownAs(shown)));
    this.pending = _.difference(this.pending, current.slice(0, index + 1));
  }

  /** Removes and returns the latest message on this connection, which the server has refused. */
  takeRefused(): SentMessage | undefined {
    const refused = this.pending.filter(isOnCurrentConnection).at(-1);
    this.pending = this.pending.filter((message) => message !== refused);
    return refused;
  }

  markHistoryRequest(): void {
    for (const message of this.pending) message.isBeforeHistory = true;
  }

  /**
   * Removes all messages that were sent before this history was requested. Returns those that it lacks because they
   * were lost with an earlier connection.
   */
  takeLost(board: string, history: ChatMessage[]): SentMessage[] {
    const own = history.filter(isOwn);
    const hasArrived = (message: PendingMessage) => {
      const index = own.findIndex((shown) => numberIn(shown.ts) > message.since && isShownAs(shown)(message));
      // The same words may have been sent twice.
      if (index >= 0) own.splice(index, 1);
      return index >= 0;
    };
    const [current, former] = _.partition(this.pending, isOnCurrentConnection);
    const [here, elsewhere] = _.partition(former, (message) => message.board === board);
    this.pending = [...elsewhere, ...current.filter(({ isBeforeHistory }) => !isBeforeHistory)];
    return here.filter((message) => !hasArrived(message));
  }
}

const isOnCurrentConnection = ({ connection }: PendingMessage): boolean => connection === chatEngine().chat_socket;

const isShownAs =
  ({ msg }: ChatMessage) =>
  ({ plain }: PendingMessage): boolean =>
    plainTextOf(msg).trim() === plain;
