import type { Framework } from '../../../framework/index';
import type { ConfigTables } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import type { PlayerRecord } from '../../models/player-record';
import { ZEPTimer } from '../../plugins';
import type { Timer } from '../../plugins/timer';

type States = ConfigTables['header_settings'];
type TrackedFields = States[keyof States];

/** What returns by itself: energy, stamina and health. */
export type Stat = TrackedFields['timers'][number];
export type HeaderValues = Partial<
  Record<TrackedFields['props'][number], number> & Record<TrackedFields['string_props'][number], string>
>;

const TIMER = 'header_timer';

/**
 * The numbers of the header. Between two records of the server it counts on what returns by itself, point by
 * point and all in one countdown; the player's record knows nothing of that.
 */
export class HeaderModel {
  framework!: Framework;
  debug = false;
  tracking: HeaderValues = {};
  private fields!: TrackedFields;
  /** Of the countdown that runs. */
  private ticksCounted = 0;
  private render_cb!: (changes: HeaderValues) => void;

  /** The callback gets the differences of numbers, and texts that are new. */
  init(
    framework: Framework,
    record: Partial<PlayerRecord>,
    state: keyof States,
    render_cb: (changes: HeaderValues) => void,
  ): void {
    this.framework = framework;
    this.render_cb = render_cb;
    this.setState(state);
    this.setUserData(record);
  }

  /** Logs every change. */
  setDebugState(on: unknown): void {
    this.debug = on === true;
  }

  /** Starts over: the next record has nothing to be compared with. */
  setState(state: keyof States): void {
    this.fields = this.framework.config(`header.${state}`);
    this.tracking = {};
  }

  setUserData(record: Partial<PlayerRecord>): void {
    const tracking: HeaderValues = {};
    for (const name of this.fields.props) {
      const value = Number.parseInt(String(record[name]).replaceAll(',', ''), 10);
      if (!Number.isNaN(value)) tracking[name] = value;
    }
    for (const name of this.fields.string_props) {
      if (record[name] !== undefined) tracking[name] = record[name];
    }
    this.track(tracking, 'parseUpdateData');
    this.restartCountdown();
  }

  /** Those that are below their maximum. */
  statsBelowMaximum(): Stat[] {
    const { fields, tracking } = this;
    return fields.timers.filter((stat) => Number(tracking[stat]) < Number(tracking[`${stat}_max`]));
  }

  /** Runs until the next point is due, whichever it is. */
  private restartCountdown(): void {
    // That of an earlier record would still give its point.
    ZEPTimer.deleteTimer(TIMER);
    const waits = this.statsInCountdown().map((stat) => this.secondsToNextPoint(stat));
    if (!waits.length) return;
    const tick = this.framework.newCallback({ fn: this.onTick, scope: this, args: [] });
    this.ticksCounted = 0;
    OrrinMobile.addTimer(Math.min(...waits), '#game_header', tick, tick, TIMER);
  }

  /** A second later, or whenever the page goes on after it stood still. */
  private onTick({ ticks_elapsed, ticks_remaining }: Timer): void {
    const seconds = ticks_elapsed - this.ticksCounted;
    this.ticksCounted = ticks_elapsed;
    const news = this.statsInCountdown().map((stat) => this.valuesAfter(stat, seconds));
    this.track(Object.assign({}, this.tracking, ...news), 'countOn');
    if (ticks_remaining <= 0) this.restartCountdown();
  }

  /** What has come back after that time: a point whenever its seconds are over. */
  private valuesAfter(stat: Stat, seconds: number): HeaderValues {
    const { [`${stat}_max` as const]: max = 0, [`${stat}_step` as const]: step } = this.tracking;
    let { [stat]: points = 0 } = this.tracking;
    let next: number | undefined = this.secondsToNextPoint(stat) - seconds;
    while (next !== undefined && next <= 0 && points < max) {
      points++;
      next = step && next + step;
    }
    return { [stat]: points, [`${stat}_curr`]: next };
  }

  /** Stats whose next point is due at a known time. The server may leave out the time of one of them. */
  private statsInCountdown(): Stat[] {
    return this.statsBelowMaximum().filter((stat) => this.secondsToNextPoint(stat) > 0);
  }

  private secondsToNextPoint(stat: Stat): number {
    return this.tracking[`${stat}_curr`] ?? 0;
  }

  private track(tracking: HeaderValues, step: string): void {
    const changes = differences(this.tracking, tracking);
    this.tracking = tracking;
    if (!Object.keys(changes).length) return;
    if (this.debug) this.framework.log(`HeaderModel :: ${step} ${JSON.stringify(changes)}`);
    this.render_cb(changes);
  }
}

function differences(before: HeaderValues, after: HeaderValues): HeaderValues {
  const changed = Object.entries(after).filter(
    ([name, value]) => ![undefined, value].includes(before[name as keyof HeaderValues]),
  );
  return Object.fromEntries(
    changed.map(([name, value]) => [
      name,
      typeof value === 'number' ? value - Number(before[name as keyof HeaderValues]) : value,
    ]),
  );
}
