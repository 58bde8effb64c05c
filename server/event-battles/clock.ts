// Arena and guild war come every hour, half an hour apart: twenty minutes to gather, thirty to fight, ten to be paid.
// Who wants to can join the next one as soon as the last is over.
import { keep, type World } from '../world';
import { HOUR, MINUTE, now } from '../world/clock';

const BATTLE = 30 * MINUTE;
const PAYDAY = 10 * MINUTE;

export class War {
  /** Up to when neighbours have fought. */
  private reached = 0;

  constructor(
    readonly world: World,
    /** Seconds since 1970, as all moments here. It also names the war. */
    public starts: number,
  ) {}

  get ends(): number {
    return this.starts + BATTLE;
  }

  get isRunning(): boolean {
    return this.starts <= now() && now() < this.ends;
  }

  /** How long its rewards still wait, below zero once they are gone. */
  get payday(): number {
    return this.ends + PAYDAY - now();
  }

  /** What happens every so many seconds of the battle, and hasn't yet. */
  protected catchUp(pace: number, happen: (at: number) => void): void {
    this.reached = Math.max(this.reached, this.starts);
    while (this.reached + pace <= Math.min(now(), this.ends)) {
      this.reached += pace;
      happen(this.reached);
    }
  }
}

interface Calendar<W> {
  /** The one that runs or comes next. */
  current: W;
  last: W;
}

const calendars: ((world: World) => Calendar<War>)[] = [];

/** Wars whose battles begin at this minute of each hour. */
export function everyHour<W extends War>(
  minute: number,
  Kind: new (world: World, starts: number) => W,
): (world: World) => Calendar<W> {
  const kept = keep((world: World): Calendar<W> => {
    const over = (now() - minute * MINUTE - BATTLE) % HOUR;
    const starts = now() - over + HOUR - BATTLE;
    return { current: new Kind(world, starts), last: new Kind(world, starts - HOUR) };
  });
  const calendar = (world: World) => {
    const wars = kept(world);
    const { current } = wars;
    const missed = Math.floor((now() - current.ends) / HOUR);
    if (missed >= 0) {
      wars.last = missed ? new Kind(world, current.starts + missed * HOUR) : current;
      wars.current = new Kind(world, wars.last.starts + HOUR);
    }
    return wars;
  };
  calendars.push(calendar);
  return calendar;
}

/** Each with the time that it leaves until the battle. */
export const PHASES = { join: 20 * MINUTE, battle: 0, collect: -BATTLE };
export type Phase = keyof typeof PHASES;
export const isPhase = (name: string): name is Phase => name in PHASES;

/** Whether newcomers have missed the beginning, and are in it all the same. */
const begun = keep((_world: World) => ({ isLate: false }));
export const takesNewcomers = (world: World): boolean => begun(world).isLate;

/** Both wars are there from now on. */
export function goTo(world: World, phase: Phase): void {
  for (const calendar of calendars) calendar(world).current.starts = now() + PHASES[phase];
  begun(world).isLate = phase !== 'join';
}
