// Arena and guild war alternate, each once an hour: 20 minutes to join, 30 to fight and 10 to collect the rewards.
// Players can join the next one as soon as the last has ended.
import { createStore, type World } from '../world';
import { HOUR, MINUTE, now } from '../world/clock';

const BATTLE_SECONDS = 30 * MINUTE;
const COLLECT_SECONDS = 10 * MINUTE;

const truces = createStore((_world: World) => ({ isActive: false }));
/** Stops the attacks of neighbours, so that they don't disturb a test. */
export function stopNeighbourAttacks(world: World): void {
  truces(world).isActive = true;
}

export abstract class War {
  /** Time up to which the fights of neighbours have been calculated. */
  private calculatedUntil = 0;

  constructor(
    readonly world: World,
    /** Start of the battle in seconds since 1970, like all times here. It also identifies the war. */
    public starts: number,
  ) {}

  get ends(): number {
    return this.starts + BATTLE_SECONDS;
  }

  get isRunning(): boolean {
    return this.starts <= now() && now() < this.ends;
  }

  /** Seconds left to collect the rewards. Negative once they have expired. */
  get secondsToCollect(): number {
    return this.ends + COLLECT_SECONDS - now();
  }

  /** Calculates everything that has happened since the last call. */
  abstract advance(): void;

  /** Calls `happen` for each interval of the battle that has passed since the last call. */
  protected catchUp(interval: number, happen: (at: number) => void): void {
    // The start can still be moved before the battle begins.
    if (now() < this.starts || truces(this.world).isActive) return;
    this.calculatedUntil = Math.max(this.calculatedUntil, this.starts);
    while (this.calculatedUntil + interval <= Math.min(now(), this.ends)) {
      this.calculatedUntil += interval;
      happen(this.calculatedUntil);
    }
  }
}

interface Wars<W> {
  /** The war that is running or comes next. */
  current: W;
  last: W;
}

const calendars: ((world: World) => Wars<War>)[] = [];

/** Creates wars that begin at this minute of every hour. Reading them carries out the neighbours' fights so far. */
export function everyHour<W extends War>(
  minute: number,
  Kind: new (world: World, starts: number) => W,
): (world: World) => Wars<W> {
  const kept = createStore((world: World): Wars<W> => {
    const over = (now() - minute * MINUTE - BATTLE_SECONDS) % HOUR;
    const starts = now() - over + HOUR - BATTLE_SECONDS;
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

/** Returns the war with this start time, by which the client identifies it. */
export const warNamed = <W extends War>(wars: Wars<W>, name: string): W | undefined =>
  Object.values(wars).find(({ starts }) => String(starts) === name);

/** Phases in which `--event` can start the server, with the seconds until the battle begins. */
export const PHASES = { join: 20 * MINUTE, battle: 0, collect: -BATTLE_SECONDS };
export type Phase = keyof typeof PHASES;
export const isPhase = (name: string): name is Phase => name in PHASES;

/** Whether new players take part in a battle that has already begun. */
const lateStarts = createStore((_world: World) => ({ isAllowed: false }));
export const takesNewcomers = (world: World): boolean => lateStarts(world).isAllowed;

/** Moves both wars into this phase. */
export function startPhase(world: World, phase: Phase): void {
  for (const calendar of calendars) {
    const { current } = calendar(world);
    // A running war has to end before the next one can begin.
    if (current.isRunning && phase !== 'collect') current.starts = now() - BATTLE_SECONDS;
    calendar(world).current.starts = now() + PHASES[phase];
  }
  lateStarts(world).isAllowed = phase !== 'join';
}
