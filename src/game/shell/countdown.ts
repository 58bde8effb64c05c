import $ from 'jquery';
import type { Framework } from '../../framework/index';
import { OrrinMobile } from '../application';
import { now } from '../application/formatting/clock';
import { ZEPTimer } from '../plugins';
import type { Timer } from '../plugins/timer';

/** The view that shows the countdown. */
interface Owner {
  framework: Framework;
}

interface CountdownOptions {
  /** A new countdown ends the one with the same identifier. The default is the selector; jQuery elements need one. */
  identifier?: string;
  /** Shows "5 mins, 3 secs remain" instead of "5:03". */
  verbose?: boolean;
  /** Runs every second with the remaining seconds, including the final 0. */
  each?(left: number): void;
  /** Runs when the time is up, with the owner as `this`. */
  done?(): void;
  /** Loads the next state when the time is up. It doesn't run if no time was left at the start, to avoid a loop. */
  refresh?(): void;
}

/**
 * Shows the time until `due`, in seconds since 1970, and updates it every second. The countdown ends when its element
 * is removed. Cards and panels over the screen don't stop it.
 */
export function showCountdown(
  owner: Owner,
  target: string | JQuery,
  due: number,
  countdown: CountdownOptions = {},
): void {
  const { identifier = String(target), verbose, each, done, refresh } = countdown;
  const format = verbose ? OrrinMobile.formatVerboseCountdownTime : OrrinMobile.formatCountdownTime;
  const element = $(target as string);
  const show = (left: number) => {
    each?.(left);
    return element
      .text(format(left))
      .toggleClass('last-minute', left > 0 && left < 60)
      .get(0)?.isConnected;
  };
  const tick = (timer: Timer) => {
    if (!show(timer.secondsRemaining())) ZEPTimer.deleteTimer(identifier);
  };
  const seconds = due - now();
  const end = () => {
    if (!show(0)) return;
    done?.call(owner);
    if (seconds > 0) refresh?.call(owner);
  };
  show(seconds);
  const onTick = owner.framework.newCallback({ fn: tick, scope: owner, args: [] });
  const onEnd = owner.framework.newCallback({ fn: end, scope: owner, args: [] });
  OrrinMobile.addTimer(seconds, target, onTick, onEnd, identifier);
}
