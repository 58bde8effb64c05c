import { answers, publicAnswers } from './answers';
import { createStore } from './world';
import type { Player } from './world/player';

const visits = createStore((_player: Player) => ({ count: 0 }));

export const application = [
  answers({
    'load_user/': ({ player }) => ({ user: player.record(), new_install: visits(player).count++ === 0 }),
    'refresh_user/': ({ player }) => ({ user: player.record() }),
    // The client's countdowns stop while the game is paused, so the first poll afterwards returns the current meters.
    'get_polled_data/:news/:messages/:first/:turn': ({ player }, _news, _messages, first) => ({
      notifications: {},
      ...(first === '1' && { user: player.meters() }),
    }),
    mobile_network_updates: () => ({ response: {} }),
    cache_friend_list: () => ({}),
  }),
  publicAnswers({
    // The client's version always counts as the newest one.
    'check_version/': ({ text }) => ({ version: text('current_version_string') }),
    'log_notice/': () => ({}),
    'log_tessellytics_event/': () => ({}),
  }),
].flat();
