import type { ChatRoom } from '../../src/game/shell/chat';
import { answers, extendAnswers } from '../answers';
import { createStore } from '../world';
import type { Player } from '../world/player';

/** Where each was last: the chat opens there. */
export const visits = createStore((_player: Player) => ({
  room: 'world' as ChatRoom,
  group: undefined as string | undefined,
}));

export const opening = [
  answers({
    'do_load_mobile_chat/': ({ player }) => ({ room: visits(player).room, group_id: visits(player).group }),
    'set_chat_room_pref/:room': ({ player }, room) => {
      visits(player).room = room as ChatRoom;
      return {};
    },
  }),
  extendAnswers({
    'load_home_new/': ({ player }) => {
      const { room } = visits(player);
      return { chat: { room: room === 'groups' ? 'world' : room } };
    },
  }),
].flat();
