import type { ContextOptions } from '../application/navigation/context-options';
import type { ContextKind } from '../application/navigation/opening';
import { ignores, opens, standIn, tells } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    chat: 'ChatView';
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
