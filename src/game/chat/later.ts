import _ from 'underscore';
import type { Framework } from '../../framework/index';
import type { Markup } from '../../framework/names';
import type { ContextOptions } from '../application/navigation/context-options';
import type { ContextKind } from '../application/navigation/opening';
import { formatted } from '../shell';
import type { ChatMessage } from '../shell/chat';
import { ignores, opens, standIn, tells } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    chat: 'ChatView';
  }
}
declare module '../../framework/names' {
  interface SharedObjects {
    chat_engine: ChatEngine;
  }
}

/** Whom a message is for. */
interface Addressee {
  u_id: number | string;
  name: string;
}

/** Still there after a look at somebody's profile. */
const COVER: ContextOptions & { kind: ContextKind } = {
  kind: 'fullscreen',
  revertable_targets: ['profile_modal_view'],
};

export const ChatView = standIn('Chat', {
  chat_shop_details: {},
  render: opens<[room: string | false, group?: string | null, shop?: object]>('chat_view', COVER),
  renderMessages: opens<[inbox?: 'admin']>('msg_view', { title: 'Messages', ...COVER }),
  renderPublicMessageComposer: tells<[player: Addressee]>(),
  renderPrivateMessageComposer: tells<[player: Addressee]>(),
  hardClose: ignores(),
});

/** Hears no more than a few neighbours, in the room that the server names. */
export class ChatEngine {
  mutedUsersLocal: string[] | false = false;
  private receiver?: ChatReceiver;

  async qSetup(_framework: Framework, receiver?: ChatReceiver | false): Promise<boolean> {
    if (receiver) this.receiver = receiver;
    return true;
  }

  isConnected(): boolean {
    return false;
  }

  joinRoom(_room: string): void {
    if (this.receiver) this.receiver.chatEvent('history', [TALK]);
  }

  /** Into a room that the player needn't be in. Throws when nothing was sent. */
  postDirect(_text: string, _room: 'world' | 'job' | 'faction'): void {
    throw new Error('The chat is not connected');
  }

  stripTags(text = ''): string {
    return text.replace(/<!--.*?-->|<\?.*?\?>/gs, '').replace(/<\/?[a-z][a-z0-9]*\b[^>]*>/gi, '');
  }

  parseMessage({ msg, ...message }: ChatMessage): ChatMessage & { msg: Markup } {
    return { ...message, msg: formatted(_.escape(msg)) };
  }

  disconnect(): void {}
  joinDefaultRoom(): void {}
  updateHandshake(): void {}
}

interface ChatReceiver {
  chatEvent(name: 'history', args: [messages: ChatMessage[]]): void;
}

const TALK: ChatMessage[] = [
  { u_id: 1002, name: 'Old Tove', msg: 'who has seen my kettle?' },
  { u_id: 1006, name: 'Halvard Two-Axes', msg: 'the one with the soup in it?' },
  { u_id: 1005, name: 'Sigrun Ashborn', msg: 'raid is open, need 20 more axes at the gate' },
];
