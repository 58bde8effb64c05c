import { flagIn, numberIn } from '../../views/server-values';
import type { GuildWar } from './answers';

/** The ways to the war, and what is said beside them. */
interface WarButtons {
  go: 'enter_war' | 'view_war' | 'go_to_wars';
  isMain?: boolean;
  canJoin?: boolean;
  isIn?: boolean;
}

/** By whether the guild is in it, and whether it runs. */
const BUTTONS: Record<'in' | 'out', Record<'running' | 'waiting', WarButtons>> = {
  in: { running: { go: 'enter_war', isMain: true }, waiting: { go: 'view_war', isIn: true } },
  out: { running: { go: 'go_to_wars' }, waiting: { go: 'view_war', canJoin: true } },
};

/** Others than members can only look on. */
export function warButtons({ enrolled, is_active }: GuildWar, is_member: boolean): WarButtons {
  return is_member
    ? BUTTONS[flagIn(enrolled) ? 'in' : 'out'][flagIn(is_active) ? 'running' : 'waiting']
    : { go: 'go_to_wars' };
}

/** The moment that its countdown runs to: the end of a war, or the start of the next. */
export function warMoment({ is_active, end_ts, start_ts }: GuildWar, now: number): number | undefined {
  const moments = [flagIn(is_active) ? numberIn(end_ts) : 0, numberIn(start_ts)];
  return moments.find((moment) => moment > now);
}
