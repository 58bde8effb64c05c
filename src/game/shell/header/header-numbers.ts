import $ from 'jquery';
import type { Framework } from '../../../framework/index';
import type { PlayerRecord } from '../../models/player-record';
import type { User } from '../../models/user';
import { ZEPLanguage } from '../../plugins';
import { drawBox, drawNumbers, showClock } from './drawing';
import { type Gain, Gains } from './gains';
import { HeaderModel, type HeaderValues, type Stat } from './header-model';

const STATS: Stat[] = ['hp', 'en', 'st'];
const FLIP_MS = 7000;
/** Updates resume after this time in any case, so that players don't see outdated numbers. */
const MAX_PAUSE_MS = 30_000;
/** Headers of screens that show gains and losses themselves. */
const OTHER_HEADERS = '#minigame_header_container, #faction_wars_header_container, #battle_arena_header_container';

/** Draws all numbers of the header, with their changes. They follow the player's record and refill over time. */
export class HeaderNumbers {
  private readonly model = new HeaderModel();
  private readonly gains = new Gains((key) => `#header_${key}_container`, '#game_container');
  private clocksShown = false;
  /** Changes since `pause`, or undefined if updates aren't paused. */
  private pausedChanges?: HeaderValues;
  private pauseTimeout = 0;
  private readonly flipInterval = setInterval(() => this.flipClocks(), FLIP_MS);

  constructor(
    framework: Framework,
    private readonly user: User,
    /** Whether gains and losses would be visible. */
    private readonly areSeen: () => boolean,
  ) {
    this.model.init(framework, user.attributes, 'game', (changes) => this.redraw(changes));
    // Don't show the difference to the next player's values as gains or losses.
    user.on('change:u_id', () => this.model.setState('game'), this);
    user.on('record', this.update, this);
  }

  draw(): void {
    drawNumbers(this.model.tracking);
    for (const stat of STATS) this.drawBox(stat, (points, cutoff) => points <= cutoff);
  }

  currentValueOf(stat: Stat): number {
    return this.model.tracking[stat] ?? 0;
  }

  /** Hides all changes until `resume`. */
  pause(): void {
    this.pausedChanges ??= {};
    clearTimeout(this.pauseTimeout);
    this.pauseTimeout = window.setTimeout(() => this.resume(), MAX_PAUSE_MS);
  }

  resume(): void {
    const { pausedChanges } = this;
    this.pausedChanges = undefined;
    clearTimeout(this.pauseTimeout);
    if (pausedChanges && Object.keys(pausedChanges).length) this.redraw(pausedChanges);
  }

  /** Removes the gains and losses over the boxes, when a screen hides these boxes. */
  clearGains(): void {
    this.gains.clear();
  }

  stop(): void {
    this.user.off(undefined, undefined, this);
    clearTimeout(this.pauseTimeout);
    clearInterval(this.flipInterval);
    this.gains.clear();
  }

  /** Applies a record. Fields that it leaves out keep their counted values. */
  private update(record: Partial<PlayerRecord>): void {
    this.model.setUserData({ ...this.model.tracking, ...record });
  }

  private redraw(changes: HeaderValues): void {
    if (this.pausedChanges) {
      this.pausedChanges = mergeChanges(this.pausedChanges, changes);
      return;
    }
    const news = Object.entries(this.model.tracking).filter(([name]) => name in changes);
    drawNumbers(Object.fromEntries(news));
    const boxes = STATS.filter((stat) => stat in changes || `${stat}_max` in changes);
    for (const stat of boxes) this.drawBox(stat, (points, cutoff) => points < cutoff);
    if (boxes.length) this.showClocks(false);
    if (boxes.includes('en')) this.user.trigger('energy');
    const gains = this.gainsIn(changes);
    if (gains.length && this.areSeen() && !$(OTHER_HEADERS).length) this.gains.show(gains);
  }

  private drawBox(stat: Stat, isLow: (points: number, cutoff: number) => boolean): void {
    const { [stat]: points = 0, [`${stat}_max` as const]: max = 0 } = this.model.tracking;
    drawBox(stat, points, max, isLow(points, Number(this.user.get(`${stat}_cutoff`))));
  }

  /** Boxes that refill alternate between their points and the time until the next point. */
  private flipClocks(): void {
    this.clocksShown = !this.clocksShown;
    this.showClocks(this.clocksShown);
  }

  private showClocks(areShown: boolean): void {
    const refilling = this.model.statsBelowMaximum();
    for (const stat of STATS) showClock(stat, areShown && refilling.includes(stat));
  }

  private gainsIn(changes: HeaderValues): Gain[] {
    const stats = STATS.filter((stat) => changes[stat]).map((stat) => this.gainOf(stat, changes[stat] ?? 0));
    return changes.offer_num ? [...stats, { key: 'fp', change: changes.offer_num }] : stats;
  }

  private gainOf(key: Stat, change: number): Gain {
    const { user, model } = this;
    const max = `${key}_max` as const;
    const text = model.tracking[key] === model.tracking[max] ? ZEPLanguage.fetch('header.full') : undefined;
    // Only refills by the server play a sound. The player's record doesn't contain points that return by themselves.
    const isRefill = change > 0 && Number(user.get(key)) >= Number(user.get(max));
    return { key, change, text, isRefill };
  }
}

/** Adds up two sets of changes: numbers are differences, texts are new values. */
function mergeChanges(before: HeaderValues, after: HeaderValues): HeaderValues {
  const sums = Object.entries(after).map(([name, value]) => [
    name,
    typeof value === 'number' ? value + Number(before[name as keyof HeaderValues] ?? 0) : value,
  ]);
  return { ...before, ...Object.fromEntries(sums) };
}
