import { flagIn, numberIn } from '../../views/server-values';
import type { GuildWar } from './answers';

/** The buttons for the war. `go` is the text of the button that opens it. */
interface WarButtons {
  go: 'enter_war' | 'view_war' | 'go_to_wars';
  isMain?: boolean;
  canJoin?: boolean;
  isIn?: boolean;
}

/** Buttons by whether the guild takes part in the war, and whether the war is running. */
const BUTTONS: Record<'in' | 'out', Record<'running' | 'waiting', WarButtons>> = {
  in: { running: { go: 'enter_war', isMain: true }, waiting: { go: 'view_war', isIn: true } },
  out: { running: { go: 'go_to_wars' }, waiting: { go: 'view_war', canJoin: true } },
};

/** Returns the buttons for the war. Players who aren't members can only watch. */
export function warButtons({ enrolled, is_active }: GuildWar, is_member: boolean): WarButtons {
  return is_member
    ? BUTTONS[flagIn(enrolled) ? 'in' : 'out'][flagIn(is_active) ? 'running' : 'waiting']
    : { go: 'go_to_wars' };
}

/** Seconds by which the device's clock may be ahead of the server's. */
const MAX_CLOCK_LEAD = 60;
const RETRY_SECONDS = 5;

/**
 * Returns when the countdown ends: at the end of the running war, or at the start of the next one. If the device's clock
 * has passed that moment and the server's hasn't, a few more seconds are left.
 */
export function warCountdownEnd({ is_active, end_ts, start_ts }: GuildWar, now: number): number | undefined {
  const [end, start] = [flagIn(is_active) ? numberIn(end_ts) : 0, numberIn(start_ts)];
  const isLate = (end || start) > now - MAX_CLOCK_LEAD;
  return [end, start].find((moment) => moment > now) ?? (isLate ? now + RETRY_SECONDS : undefined);
}
