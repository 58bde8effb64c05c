import $ from 'jquery';
import type { Framework } from '../../framework/index';
import { OrrinMobile } from '../application';
import { now } from '../application/formatting/clock';
import { ZEPTimer } from '../plugins';
import type { Timer } from '../plugins/timer';

/** Mostly the view that shows it. */
interface Owner {
  framework: Framework;
}

interface CountdownOptions {
  /** Ends the countdown that has the same. It is the element's selector if not given; an element itself needs one. */
  identifier?: string;
  /** "5 mins, 3 secs remain" instead of "5:03". */
  verbose?: boolean;
  /** Runs with each second that is shown, the last one included. */
  each?(left: number): void;
  /** Runs on its owner when the time is up. */
  done?(): void;
  /** Asks for what comes next then. Not when there was no time left from the start: it would ask without end. */
  refresh?(): void;
}

/**
 * Shows in an element how much time is left until a moment, in seconds since 1970. It ends with its element, whatever
 * opens over it.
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
