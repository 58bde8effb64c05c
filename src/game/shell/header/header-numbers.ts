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
/** Nobody shall play by old numbers. */
const MAX_PAUSE_MS = 30_000;
/** Screens whose own header shows what is won and lost. */
const OTHER_HEADERS = '#minigame_header_container, #faction_wars_header_container, #battle_arena_header_container';

/** All that counts in the header. It follows the player's record, and the time in between. */
export class HeaderNumbers {
  private readonly model = new HeaderModel();
  private readonly gains = new Gains((key) => `#header_${key}_container`, '#game_container');
  private clocksShown = false;
  /** What has changed since `hold`. */
  private pausedChanges?: HeaderValues;
  private pauseTimeout = 0;
  private readonly flipInterval = setInterval(() => this.flipClocks(), FLIP_MS);

  constructor(
    framework: Framework,
    private readonly user: User,
    /** Whether the player would see what is won or lost. */
    private readonly areSeen: () => boolean,
  ) {
    this.model.init(framework, user.attributes, 'game', (changes) => this.redraw(changes));
    // What the next player has is neither won nor lost.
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

  /** Shows no change until `release`. */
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

  /** Removes the gains and losses that lie over the boxes, for a screen without these boxes. */
  clearGains(): void {
    this.gains.clear();
  }

  stop(): void {
    this.user.off(undefined, undefined, this);
    clearTimeout(this.pauseTimeout);
    clearInterval(this.flipInterval);
    this.gains.clear();
  }

  /** What a record leaves out has gone on since it was last told. */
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

  /** A box that refills shows by turns what there is and when the next point comes. */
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
    // The last point of the countdown comes without a sound: the record doesn't have it.
    const isRefill = change > 0 && Number(user.get(key)) >= Number(user.get(max));
    return { key, change, text, isRefill };
  }
}

/** Numbers are differences, texts are new. */
function mergeChanges(before: HeaderValues, after: HeaderValues): HeaderValues {
  const sums = Object.entries(after).map(([name, value]) => [
    name,
    typeof value === 'number' ? value + Number(before[name as keyof HeaderValues] ?? 0) : value,
  ]);
  return { ...before, ...Object.fromEntries(sums) };
}
