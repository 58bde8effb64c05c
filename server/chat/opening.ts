import type { ChatRoom } from '../../src/game/shell/chat';
import { answers, extendAnswers } from '../answers';
import { createStore } from '../world';
import type { Player } from '../world/player';

/** The room in which each player was last. The chat opens there. */
export const lastVisitOf = createStore((_player: Player) => ({
  room: 'world' as ChatRoom,
  group: undefined as string | undefined,
}));

export const opening = [
  answers({
    'do_load_mobile_chat/': ({ player }) => ({ room: lastVisitOf(player).room, group_id: lastVisitOf(player).group }),
    'set_chat_room_pref/:room': ({ player }, room) => {
      lastVisitOf(player).room = room as ChatRoom;
      return {};
    },
  }),
  extendAnswers({
    'load_home_new/': ({ player }) => {
      const { room } = lastVisitOf(player);
      return { chat: { room: room === 'groups' ? 'world' : room } };
    },
  }),
].flat();
