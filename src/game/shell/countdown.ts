import $ from 'jquery';
import { OrrinMobile } from '../application';
import { ZEPTimer } from '../plugins';
import type { Timer } from '../plugins/timer';
import type { ZEPView } from '../plugins/zep-view';

interface Countdown {
  /** Ends the countdown that has the same. It is the element's selector if not given. */
  identifier?: string;
  /** The navigation context that it ends with. */
  context?: string;
  /** "5 mins, 3 secs remain" instead of "5:03". */
  verbose?: boolean;
  /** Runs on the view when the time is up. */
  done?(): void;
}

/** Shows in an element how much time is left, until it is up or the element is gone from the page. */
export function countDown(view: ZEPView, selector: string, seconds: number | string, countdown: Countdown = {}): void {
  const { identifier = selector, context, verbose, done } = countdown;
  const format = verbose ? OrrinMobile.formatVerboseCountdownTime : OrrinMobile.formatCountdownTime;
  const show = (left: number | string) => $(selector).text(format(left)).length > 0;
  const tick = (timer: Timer) => {
    if (!show(timer.secondsRemaining())) ZEPTimer.deleteTimer(identifier);
  };
  const end = () => {
    if (show(0)) done?.call(view);
  };
  show(seconds);
  const onTick = view.framework.newCallback({ fn: tick, scope: view, args: [] });
  const onEnd = view.framework.newCallback({ fn: end, scope: view, args: [] });
  OrrinMobile.addTimer(seconds, selector, onTick, onEnd, identifier, context);
}
