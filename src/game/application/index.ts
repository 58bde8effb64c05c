import type { Framework } from '../../framework/index';
import { device } from './device/device';
import { gameServiceIds } from './device/game-service-ids';
import { hastyTaps } from './device/hasty-taps';
import { loadingPanel } from './device/loading-panel';
import { reminders } from './device/reminders';
import { shareLinks } from './device/share-links';
import { sound } from './device/sound';
import { forwards } from './forwards';
import { backButton } from './navigation/back-button';
import { deepLinks } from './navigation/deep-links';
import { firstScreen } from './navigation/first-screen';
import { scrolling } from './navigation/scrolling';
import { analytics } from './session/analytics';
import { login } from './session/login';
import { networkUpdates } from './session/network-updates';
import { session } from './session/player';
import { prompts } from './session/prompts';
import { requestHooks } from './session/request-hooks';
import { sleepWake } from './session/sleep-wake';
import { systemEvents } from './session/system-events';
import { versionCheck } from './session/version-check';
import { start } from './start';
import { numbers } from './words/numbers';
import { texts } from './words/texts';
import { times } from './words/times';

export { cover, uncover } from './navigation/layers';
export { enter, load } from './navigation/opening';
export { Router } from './navigation/router';
export { player } from './session/player';

const subjects = [
  start,
  session,
  login,
  firstScreen,
  versionCheck,
  requestHooks,
  networkUpdates,
  loadingPanel,
  hastyTaps,
  systemEvents,
  sleepWake,
  deepLinks,
  backButton,
  analytics,
  reminders,
  numbers,
  times,
  texts,
  sound,
  shareLinks,
  scrolling,
  device,
  prompts,
  gameServiceIds,
  forwards,
];

/** All that the subjects have, as one type. */
type Joined<S> = (S extends unknown ? (subject: S) => void : never) extends (all: infer All) => void ? All : never;
type Operations = Joined<(typeof subjects)[number]>;

/**
 * The application object: one for the page, reached by everybody under its name. Its operations stand in
 * files of one subject each and call each other through `this`, so that one of them can be replaced.
 */
export interface Orrin extends Operations {
  framework: Framework;
  /** The player whom a staff account has switched to. */
  alt_login_id: number | false;
  /** Since the player has signed in, no home screen has been drawn yet. */
  awaits_home: boolean;
  /** While true the loading panel stays up after requests end. */
  sticky_loading: boolean;
  /** When the page was last in sight, in a browser. */
  last_seen: number;
  sleeping_fn: () => boolean;
}

export const OrrinMobile = {} as Orrin;
for (const [name, operation] of subjects.flatMap((subject) => Object.entries(subject))) {
  if (name in OrrinMobile) throw new Error(`OrrinMobile has two operations called ${name}`);
  Object.assign(OrrinMobile, { [name]: operation });
}
