// Runs before the page's own scripts and provides the services of a phone or tablet.
import type { Platform } from '../../../src/platform';
import { emulator } from './emulator';
import { facts } from './facts';
import { files } from './files';
import { keyStore } from './key-store';
import { emulateNetwork, network } from './network';
import { gameServices, rating, shareSheet } from './play-services';
import { push } from './push';
import { advertisingId, branch, firebaseAnalytics } from './reports';
import { amazon, apple, facebook, firebaseAuthentication, google } from './sign-in';
import { app, backButton, build, device, globalization } from './system';

const sharedServices: Platform = {
  device,
  build,
  globalization,
  network,
  files,
  firebaseAnalytics,
  advertisingId,
  branch,
  facebook,
  rating,
  shareSheet,
};

const targetServices: Record<typeof facts.target, Platform> = {
  ios: { keyStore, apple, push, gameServices },
  android: { google, firebaseAuthentication, push, gameServices, backButton, app },
  'amazon-fireos': { amazonStore: { present: true }, amazon, firebaseAuthentication, backButton, app },
};

declare global {
  interface Window {
    emulator: typeof emulator;
  }
}

emulateNetwork();
window.deviceShell = { ...sharedServices, ...targetServices[facts.target] };
window.emulator = emulator;
