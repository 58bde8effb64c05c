import type { Callback } from '../../../framework/callback';
import { OrrinMobile } from '../orrin';

/** For the context of a screen: closes it when the player goes elsewhere. */
export const closeCallback = <V extends object>(screen: V, close: (this: V) => void): Callback =>
  OrrinMobile.framework.newCallback({ fn: close, scope: screen, args: [], persistent: true });
