import { answers, publicAnswers } from './answers';
import { createStore } from './world';
import type { Player } from './world/player';

const visits = createStore((_player: Player) => ({ count: 0 }));

export const application = [
  answers({
    'load_user/': ({ player }) => ({ user: player.record(), new_install: visits(player).count++ === 0 }),
    'refresh_user/': ({ player }) => ({ user: player.record() }),
    // The first poll after a rest: the client's own countdowns have rested too.
    'get_polled_data/:news/:messages/:first/:turn': ({ player }, _news, _messages, first) => ({
      notifications: {},
      ...(first === '1' && { user: player.meters() }),
    }),
    mobile_network_updates: () => ({ response: {} }),
    cache_friend_list: () => ({}),
  }),
  publicAnswers({
    // Nobody has a newer app than the one that asks.
    'check_version/': ({ text }) => ({ version: text('current_version_string') }),
    'log_notice/': () => ({}),
    'log_tessellytics_event/': () => ({}),
  }),
].flat();
