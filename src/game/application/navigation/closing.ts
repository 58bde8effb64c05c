import type { Callback } from '../../../framework/callback';
import { OrrinMobile } from '../orrin';

/** Returns the callback that closes a screen when the player leaves its context. */
export const closeCallback = <V extends object>(screen: V, close: (this: V) => void): Callback =>
  OrrinMobile.framework.newCallback({ fn: close, scope: screen, args: [], persistent: true });
