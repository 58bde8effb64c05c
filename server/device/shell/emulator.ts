import type { PushMessage } from '../../../src/platform/push';
import { setOnline } from './network';
import { openMessage, receiveMessage } from './push';
import { followLink } from './reports';
import { failNextSignIn } from './sign-in';
import { pressBack } from './system';

let paused = false;

/** Controls the emulated device from the browser's console or from a test, for example with `emulator.goOffline()`. */
export const emulator = {
  /** Takes the device offline. It stays offline when the page is reloaded. */
  goOffline: () => setOnline(false),
  goOnline: () => setOnline(true),

  /** Acts as if the player left the game. `resume` brings them back. */
  pause(): void {
    paused = true;
    window.onDevicePause?.();
  },
  resume(): void {
    paused = false;
    window.onDeviceResume?.();
  },

  /** Sends a push message. If the game is paused, the player opens the message and returns to the game. */
  sendPush(message: PushMessage): void {
    if (paused) {
      openMessage(message);
      emulator.resume();
    } else receiveMessage(message);
  },

  /** Acts as if the player tapped a link in another app. Links of the attribution service have data. */
  openLink(url: string, data?: object): void {
    if (!paused) emulator.pause();
    if (data) followLink(url, data);
    else window.handleOpenURL?.(url);
    emulator.resume();
  },

  pressBack,

  /** Makes the next sign-in fail. A reason that contains "cancelled" means that the player closed the dialog. */
  failNextSignIn: (reason = 'cancelled') => failNextSignIn(reason),
};
