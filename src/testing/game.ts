import type { Framework } from '../framework/index';
import { OrrinMobile } from '../game/application';
import type { Platform } from '../platform';
import { openPage } from './page';
import { type GameServer, type Replies, serve } from './server';

/** Answers to the requests of a start that leads to the home screen. */
export const HOME: Replies = {
  'load_user/': { user: { u_id: 1001, lvl: 10, char_sel: false, gen_friend: 1, gen_max_friend: 1 } },
  'load_home_new/': {},
  'get_carousel_data/': {},
  'get_goals_data/': {},
  'get_polled_data/0/0/1/1': { notifications: {} },
  'get_polled_data/0/0/1/0': { notifications: {} },
  'get_polled_data/0/0/0/0': { notifications: {} },
  'get_polled_data/0/0/0/1': { notifications: {} },
  // Background requests.
  'log_tessellytics_event/': {},
  'check_version/': {},
  'log_notice/': {},
};

export interface Visit {
  device?: Platform;
  /** The network of the last sign-in, or false for a new player. */
  network?: 'fb' | 'gg' | 'aa' | 'anon' | 'pass' | false;
  answers?: Replies;
}

/** Starts the game like the real page does, and waits until all requests are answered. */
export async function startGame({ device, network = 'pass', answers }: Visit = {}): Promise<GameServer> {
  leaveGame();
  window.isAppBackgrounded = false;
  window.hasBootedAppHome = false;
  const framework: Framework = await openPage(device);
  if (network) {
    framework.writeObject('saved_auth', { [network]: { network, ts: 1, response: { access_token: 'token' } } });
  }
  const server = serve({ ...HOME, ...answers });
  OrrinMobile.start(framework);
  await server.idle();
  return server;
}

/** Stops the polling of the previous test's game. */
function leaveGame(): void {
  const badges = OrrinMobile.framework?.fetchObject('badges');
  if (badges) badges.goToSleep();
}
