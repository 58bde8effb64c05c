import type { PushMessage } from '../../../src/platform/push';
import { setOnline } from './network';
import { openMessage, receiveMessage } from './push';
import { followLink } from './reports';
import { failNextSignIn } from './sign-in';
import { pressBack } from './system';

let paused = false;

/** Steers the emulated device, from the browser's console or from a test: `emulator.goOffline()`. */
export const emulator = {
  /** Stays offline through a reload of the page. */
  goOffline: () => setOnline(false),
  goOnline: () => setOnline(true),

  /** The player leaves the game, and comes back. */
  pause(): void {
    paused = true;
    window.onDevicePause?.();
  },
  resume(): void {
    paused = false;
    window.onDeviceResume?.();
  },

  /** The game gets it at once. While the game is paused it is a notice that the player taps. */
  sendPush(message: PushMessage): void {
    if (paused) {
      openMessage(message);
      emulator.resume();
    } else receiveMessage(message);
  },

  /** The player taps a link elsewhere. Links of the attribution service come with data. */
  openLink(url: string, data?: object): void {
    if (!paused) emulator.pause();
    if (data) followLink(url, data);
    else window.handleOpenURL?.(url);
    emulator.resume();
  },

  pressBack,

  /** With "cancelled" in the reason the player closed the dialog. */
  failNextSignIn: (reason = 'cancelled') => failNextSignIn(reason),
};
