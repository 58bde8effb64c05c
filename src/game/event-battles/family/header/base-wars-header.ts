import $ from 'jquery';
import type { EventOn } from '../../../../framework/events';
import { OrrinMobile, player } from '../../../application';
import { now, secondsFromNow } from '../../../application/formatting/clock';
import { ZEPTimer } from '../../../plugins';
import { Gains, showCountdown } from '../../../shell';
import { askInBackground } from '../../../views/requests';
import { flagIn, isEmpty, type Numeric, numberIn, percentOf } from '../../../views/server-values';
import type { BaseWars } from '../base-wars';
import type { WarEvents } from '../events';
import { PATHS } from '../paths';
import { WarPart } from '../war-part';
import { gainsIn, type HeaderRecord } from './changes';
import { type WarState, warStateOf } from './state';

/** One value in the header, such as health or kills. */
export interface HeaderBox {
  /** Last part of the box's element id: "hp" for "wars_header_hp". */
  cell: string;
  icon: string;
  tint: string;
  value: Numeric | false | undefined;
  /** Element id of the value. The default is made of war and cell, such as "faction_wars_hp_value". */
  value_id?: string;
  /** With a maximum, the box has a progress bar. Without one, it has a label. */
  max?: Numeric;
  label?: string;
  /** Replaces the abbreviated value. */
  text?: string;
  /** Countdown to the next refill, which takes turns with the value. */
  clock?: keyof Due;
  /** Whether the respawn countdown covers this box. */
  respawn?: boolean;
  wide?: boolean;
  /** Id and class of a button over the whole box. Without an id there is none. */
  id?: string;
  class?: string;
}

/** The line that names the current phase, next to the time left. */
export interface Phase {
  icon: string;
  mood: 'frost' | 'ember' | 'moss';
  text: string;
}

/** The player's level in the game, not in the war, and their progress to the next. */
export type Level = Pick<HeaderRecord, 'lvl' | 'lvl_xp' | 'lvl_max' | 'lvl_prog'>;

/** Times in seconds since 1970: the start or end of the war, the next refills and the respawn. */
interface Due {
  war: number;
  stamina: number;
  token: number;
  respawn: number;
  /** Time of a failed request, which is soon repeated. */
  retry: number;
}

/** Header fields that answers to other requests may change, in both wars. */
const SHARED_UPDATE_FIELDS = ['health', 'hp_string', 'offer_points', 'r_ts', 'stamina', 'st_timer', 'st_curr'] as const;

/** Countdowns end for all players at once, and the server's clock may be late: don't flood the server. */
const MIN_REFRESH_SECONDS = 5;

/**
 * Shows the player's values in the war and the time left. Requests new data when a countdown ends, and sends
 * "user_state_changed" when the player's state in the war changes.
 */
export abstract class BaseWarsHeader extends WarPart {
  header_data: HeaderRecord = {};
  state: WarState | false = false;
  due: Partial<Due> = {};
  private gains!: Gains;

  protected abstract boxes(): HeaderBox[];
  protected abstract phase(): Phase;
  protected level(): Level | undefined {
    return undefined;
  }
  /** Like `SHARED_UPDATE_FIELDS`, but for this war only. */
  protected abstract readonly updateFields: readonly (keyof HeaderRecord)[];

  override postInit(options: { parent: BaseWars }): void {
    super.postInit(options);
    this.gains = new Gains((cell) => `#wars_header_${cell}`, `#${this.key}_container`);
    this.framework.subscribe(this, [this.key, 'app_user']);
  }

  handleEvent(...[event, data]: EventOn<'app_user' | 'battle_arena' | 'faction_wars'>): void {
    if (!this.parent.isOpen) return;
    if (event === 'stamina_earned') this.showPurchasedStamina();
    else if (event === 'joined_war' || event === 'left_war' || event === 'stamina_purchased') this.refresh();
    else if (event === 'render_respawning') this.renderRespawn(data as WarEvents['render_respawning']);
    else if (event === 'wars_header_change') {
      if (Object.keys(data ?? {}).length) this.updateHeader(data as HeaderRecord);
      else this.refresh();
    }
  }

  // --- data

  /** Draws the header for the first time. Values that are missing from the answer come from the player's record. */
  begin(record: HeaderRecord): void {
    this.setElement($(`#${this.key}_header_container`));
    this.header_data = { stamina: player().get('st'), offer_points: player().get('offer_num') };
    this.due = {};
    this.mergeRecord(record);
    this.update();
  }

  /** Shows the new stamina and its price in one update, since a second one would hide the first change. */
  private showPurchasedStamina(): void {
    const { stamina, offer_points } = this.header_data;
    this.updateHeader({
      stamina: player().get('st') ?? stamina,
      offer_points: player().get('offer_num') ?? offer_points,
    });
  }

  /** Applies header fields from the answer to another request, such as an attack. */
  updateHeader(changes: HeaderRecord): void {
    const { refilling: before } = this;
    const fields = [...SHARED_UPDATE_FIELDS, ...this.updateFields];
    this.applyRecord(Object.fromEntries(fields.filter((name) => name in changes).map((name) => [name, changes[name]])));
    // The refill time of a value that was full until now may be unknown.
    if (this.refilling.some((name) => !before.includes(name) && !this.isInFuture(name))) this.refresh();
  }

  /** Applies a full answer for the header. Running countdowns go on if it doesn't mention them. */
  private applyFullRecord(record: HeaderRecord): void {
    this.due = Object.fromEntries(Object.entries(this.due).filter(([, moment = 0]) => moment > now()));
    // False means that the player is back.
    if (record.r_ts === false) this.due.respawn = undefined;
    this.applyRecord(record);
  }

  protected applyRecord(changes: HeaderRecord): void {
    const { header_data: before, state } = this;
    this.mergeRecord(changes);
    this.update();
    const gains = gainsIn(before, this.header_data);
    if (gains.length) this.gains.show(gains);
    if (this.state === state) return;
    this.framework.log(`BaseWarsHeader :: Changing State From "${state}" to "${this.state}"`);
    this.notify('user_state_changed');
  }

  /** Merges new fields into the record. Fields that are missing or null keep their values. */
  private mergeRecord(record: HeaderRecord): void {
    const { due } = this;
    const changes: HeaderRecord = Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null));
    const { time, st_curr, token_ts, r_ts } = changes;
    this.header_data = { ...this.header_data, ...changes };
    this.state = warStateOf(this.header_data);
    if (!isEmpty(time)) due.war = secondsFromNow(numberIn(time));
    // 0 seconds means that nothing refills.
    if (st_curr !== undefined) due.stamina = numberIn(st_curr) ? secondsFromNow(numberIn(st_curr)) : undefined;
    if (token_ts !== undefined) due.token = numberIn(token_ts) ? secondsFromNow(numberIn(token_ts)) : undefined;
    if (r_ts !== undefined) due.respawn = numberIn(r_ts);
    // The player is back, even if the respawn time hasn't come yet by the device's clock.
    if (flagIn(changes.dead) === false) due.respawn = undefined;
  }

  // --- time

  private isInFuture(name: keyof Due): boolean {
    return (this.due[name] ?? 0) > now();
  }

  /** The values that are below their maximum. */
  private get refilling(): ('stamina' | 'token')[] {
    const { stamina, tokens, tokens_max } = this.header_data;
    const isFull = {
      stamina: numberIn(stamina) >= numberIn(player().get('st_max')),
      token: numberIn(tokens) >= numberIn(tokens_max),
    };
    return (['stamina', 'token'] as const).filter((name) => !isFull[name]);
  }

  /** Schedules a refresh for the moment when the next countdown ends. */
  private scheduleRefresh(isDown: boolean): void {
    const timer = `${this.key}_refresh`;
    ZEPTimer.deleteTimer(timer);
    const { due } = this;
    const awaited = [due.retry, due.war, ...this.refilling.map((name) => due[name]), isDown && due.respawn].filter(
      (moment): moment is number => Boolean(moment),
    );
    if (!awaited.length) return;
    // One second later, because the server's countdown may still be running.
    const seconds = Math.max(MIN_REFRESH_SECONDS, Math.min(...awaited) - now() + 1);
    // Unlike the browser's timers, a countdown also counts the time during which the device slept.
    const refresh = this.framework.newCallback({ fn: this.refresh, scope: this, args: [] });
    OrrinMobile.addTimer(seconds, `#${this.key}_header_container`, undefined, refresh, timer);
  }

  /** Requests the full header data. A failed request is soon repeated. */
  async refresh(): Promise<void> {
    const isPresent = this.trackPresence();
    if (!this.parent.isOpen) return;
    const { header_data } = this;
    const record = await askInBackground(PATHS[this.key].header);
    if (!isPresent()) return;
    // Something has changed the data since the request, such as an attack: this answer may be outdated.
    if (record && header_data !== this.header_data) await this.refresh();
    else if (record) this.applyFullRecord(record);
    else {
      this.due.retry = now();
      this.update();
    }
  }

  /** Whether the player, or their guild, is knocked out and waits for the respawn. */
  get isDown(): boolean {
    return this.isInFuture('respawn');
  }

  get canAttack(): boolean {
    return this.parent.isFighting && !this.isDown;
  }

  renderRespawn({ r_ts }: { r_ts?: HeaderRecord['r_ts'] }): void {
    if (r_ts) this.applyRecord({ r_ts });
  }

  // --- drawing

  protected sharedBoxes(): Record<'health' | 'stamina' | 'favor', HeaderBox> {
    const { health, max_health, stamina, offer_points } = this.header_data;
    return {
      health: {
        cell: 'hp',
        icon: 'icon-health',
        tint: 'blood',
        value: health,
        max: max_health,
        respawn: true,
        wide: true,
      },
      stamina: {
        cell: 'st',
        icon: 'icon-stamina',
        tint: 'moss',
        value: stamina,
        max: player().get('st_max'),
        clock: 'stamina',
        id: `bb_${this.key}_header_stamina`,
        label: this.getText(`${this.key}.stamina`),
      },
      favor: {
        cell: 'fp',
        icon: 'icon-favor text-favor',
        tint: '',
        value: offer_points,
        label: this.getText('global.credit'),
      },
    };
  }

  /** True for eliminated players, too. */
  protected get isInBattle(): boolean {
    return this.state === 'active_participant' || this.state === 'killed_participant';
  }

  /** Redraws the header. It stays empty for players outside the battle, who see the time in the lobby. */
  protected update(): void {
    // Read `isDown` only once: if the respawn ended between drawing and scheduling, no refresh would follow.
    const { key, due, isInBattle, isDown } = this;
    const boxes = isInBattle ? this.boxes().map((box) => this.templateVarsOf(box, isDown)) : [];
    const [phase, level] = isInBattle ? [this.phase(), this.level()] : [];
    this.$el.html(this.warMarkup('wars_header_template', { boxes, phase, level }));
    if (due.war && isInBattle) showCountdown(this, `#${key}_header_timer`, due.war);
    for (const { cell, clock } of boxes) if (clock) showCountdown(this, `#${key}_${cell}_clock`, due[clock] ?? 0);
    if (isDown) showCountdown(this, `#${key}_respawn_timer_contents`, due.respawn ?? 0);
    this.parent.response.syncWithHeader();
    this.scheduleRefresh(isDown);
  }

  /** Prepares a box for its template. Countdowns that have ended are left out. */
  private templateVarsOf({ value, max, text, clock, respawn, ...box }: HeaderBox, isDown: boolean) {
    const refills = clock && numberIn(value) < numberIn(max) && this.isInFuture(clock);
    return {
      ...box,
      value: text ?? formatValue(value),
      max: max !== undefined && formatValue(max),
      percent: percentOf(value, max),
      clock: refills ? clock : undefined,
      respawn: respawn && isDown,
    };
  }
}

const formatValue = (value: Numeric | false | undefined): string => `${OrrinMobile.formatNumber(numberIn(value))}`;
