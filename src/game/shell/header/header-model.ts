import type { Framework } from '../../../framework/index';
import type { ConfigTables } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import type { PlayerRecord } from '../../models/player-record';
import { ZEPTimer } from '../../plugins';
import type { Timer } from '../../plugins/timer';

type States = ConfigTables['header_settings'];
type TrackedFields = States[keyof States];

/** Stats that refill by themselves: energy, stamina and health. */
export type Stat = TrackedFields['timers'][number];
export type HeaderValues = Partial<
  Record<TrackedFields['props'][number], number> & Record<TrackedFields['string_props'][number], string>
>;

const TIMER = 'header_timer';

/**
 * The numbers in the header. Between two records from the server, it adds the points of energy, stamina and health that
 * return by themselves. The player's record doesn't contain these points.
 */
export class HeaderModel {
  framework!: Framework;
  debug = false;
  tracking: HeaderValues = {};
  private fields!: TrackedFields;
  /** Seconds of the current countdown that were applied already. */
  private ticksCounted = 0;
  private render_cb!: (changes: HeaderValues) => void;

  /** `render_cb` gets every change: the difference for numbers, the new value for texts. */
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

  /** Forgets all values, so that the next record isn't reported as a change. */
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

  /** Returns the stats that are below their maximum. */
  statsBelowMaximum(): Stat[] {
    const { fields, tracking } = this;
    return fields.timers.filter((stat) => Number(tracking[stat]) < Number(tracking[`${stat}_max`]));
  }

  /** Starts a countdown to the next point of any stat. */
  private restartCountdown(): void {
    // The countdown of the previous record would otherwise add its point as well.
    ZEPTimer.deleteTimer(TIMER);
    const waits = this.statsInCountdown().map((stat) => this.secondsToNextPoint(stat));
    if (!waits.length) return;
    const tick = this.framework.newCallback({ fn: this.onTick, scope: this, args: [] });
    this.ticksCounted = 0;
    OrrinMobile.addTimer(Math.min(...waits), '#game_header', tick, tick, TIMER);
  }

  /** Runs every second, but more seconds may have passed if the page was paused. */
  private onTick({ ticks_elapsed, ticks_remaining }: Timer): void {
    const seconds = ticks_elapsed - this.ticksCounted;
    this.ticksCounted = ticks_elapsed;
    const news = this.statsInCountdown().map((stat) => this.valuesAfter(stat, seconds));
    this.track(Object.assign({}, this.tracking, ...news), 'countOn');
    if (ticks_remaining <= 0) this.restartCountdown();
  }

  /** Returns the stat's points after that time, and the seconds until its next point. */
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

  /** Returns the stats whose next point has a known time. The server may leave out some of these times. */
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
