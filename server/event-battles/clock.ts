// Arena and guild war come every hour, half an hour apart: twenty minutes to gather, thirty to fight, ten to be paid.
// Who wants to can join the next one as soon as the last is over.
import { createStore, type World } from '../world';
import { HOUR, MINUTE, now } from '../world/clock';

const BATTLE = 30 * MINUTE;
const PAYDAY = 10 * MINUTE;

const peace = createStore((_world: World) => ({ isKept: false }));
/** Neighbours strike nobody by themselves from now on, so that who plays a test stays on their feet. */
export function stopNeighbourAttacks(world: World): void {
  peace(world).isKept = true;
}

export abstract class War {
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

  /** Lets all happen that has by now. */
  abstract advance(): void;

  /** What happens every so many seconds of the battle, and hasn't yet. */
  protected catchUp(pace: number, happen: (at: number) => void): void {
    // Until then its beginning may still be moved.
    if (now() < this.starts || peace(this.world).isKept) return;
    this.reached = Math.max(this.reached, this.starts);
    while (this.reached + pace <= Math.min(now(), this.ends)) {
      this.reached += pace;
      happen(this.reached);
    }
  }
}

interface Wars<W> {
  /** The one that runs or comes next. */
  current: W;
  last: W;
}

const calendars: ((world: World) => Wars<War>)[] = [];

/** Wars whose battles begin at this minute of each hour. Neighbours fight them in the meantime. */
export function everyHour<W extends War>(
  minute: number,
  Kind: new (world: World, starts: number) => W,
): (world: World) => Wars<W> {
  const kept = createStore((world: World): Wars<W> => {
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
    wars.last.advance();
    wars.current.advance();
    return wars;
  };
  calendars.push(calendar);
  return calendar;
}

/** The client names a war by its beginning. */
export const named = <W extends War>(wars: Wars<W>, name: string): W | undefined =>
  Object.values(wars).find(({ starts }) => String(starts) === name);

/** Each with the time that it leaves until the battle. */
export const PHASES = { join: 20 * MINUTE, battle: 0, collect: -BATTLE };
export type Phase = keyof typeof PHASES;
export const isPhase = (name: string): name is Phase => name in PHASES;

/** Whether newcomers have missed the beginning, and are in it all the same. */
const begun = createStore((_world: World) => ({ isLate: false }));
export const takesNewcomers = (world: World): boolean => begun(world).isLate;

/** Both wars are there from now on. */
export function startPhase(world: World, phase: Phase): void {
  for (const calendar of calendars) {
    const { current } = calendar(world);
    // What runs already has to end before the next can begin.
    if (current.isRunning && phase !== 'collect') current.starts = now() - BATTLE;
    calendar(world).current.starts = now() + PHASES[phase];
  }
  begun(world).isLate = phase !== 'join';
}
