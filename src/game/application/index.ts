import type { Framework } from '../../framework/index';
import { analytics } from './analytics';
import { backButton } from './back-button';
import { deepLinks } from './deep-links';
import { device } from './device';
import { firstScreen } from './first-screen';
import { forwards } from './forwards';
import { gameServiceIds } from './game-service-ids';
import { loadingPanel } from './loading-panel';
import { login } from './login';
import { networkUpdates } from './network-updates';
import { numbers } from './numbers';
import { player } from './player';
import { prompts } from './prompts';
import { reminders } from './reminders';
import { requestHooks } from './request-hooks';
import { scrolling } from './scrolling';
import { shareLinks } from './share-links';
import { sleepWake } from './sleep-wake';
import { sound } from './sound';
import { start } from './start';
import { systemEvents } from './system-events';
import { texts } from './texts';
import { times } from './times';
import { versionCheck } from './version-check';

export { Router } from './router';

const subjects = [
  start,
  player,
  login,
  firstScreen,
  versionCheck,
  requestHooks,
  networkUpdates,
  loadingPanel,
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
  /** While true the loading panel stays up after requests end. */
  sticky_loading: boolean;
  sleeping_fn: () => boolean;
}

export const OrrinMobile = {} as Orrin;
for (const [name, operation] of subjects.flatMap((subject) => Object.entries(subject))) {
  if (name in OrrinMobile) throw new Error(`OrrinMobile has two operations called ${name}`);
  Object.assign(OrrinMobile, { [name]: operation });
}
