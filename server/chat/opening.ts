import type { ChatRoom } from '../../src/game/shell/chat';
import { answers, extendAnswers } from '../answers';
import { createStore } from '../world';
import type { Player } from '../world/player';
import { roomIdOf } from './rooms';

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
      // The player may have left the guild since. A closed room has no messages for the home screen.
      return { chat: { room: roomIdOf(player, room) ? room : 'world' } };
    },
  }),
].flat();
