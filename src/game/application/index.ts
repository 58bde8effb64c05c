import { device } from './device/device';
import { gameServiceIds } from './device/game-service-ids';
import { hastyTaps } from './device/hasty-taps';
import { loadingPanel } from './device/loading-panel';
import { reminders } from './device/reminders';
import { shareLinks } from './device/share-links';
import { sound } from './device/sound';
import { numbers } from './formatting/numbers';
import { texts } from './formatting/texts';
import { times } from './formatting/times';
import { forwards } from './forwards';
import { backButton } from './navigation/back-button';
import { deepLinks } from './navigation/deep-links';
import { firstScreen } from './navigation/first-screen';
import { scrolling } from './navigation/scrolling';
import { OrrinMobile } from './orrin';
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

export { addLayer, closeLayers } from './navigation/layers';
export { enterContext, load } from './navigation/opening';
export { Router } from './navigation/router';
export { type Orrin, OrrinMobile } from './orrin';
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

/** The operations of all subjects, combined into one type. */
type Joined<S> = (S extends unknown ? (subject: S) => void : never) extends (all: infer All) => void ? All : never;
export type Operations = Joined<(typeof subjects)[number]>;

for (const [name, operation] of subjects.flatMap((subject) => Object.entries(subject))) {
  if (name in OrrinMobile) throw new Error(`OrrinMobile has two operations called ${name}`);
  Object.assign(OrrinMobile, { [name]: operation });
}
