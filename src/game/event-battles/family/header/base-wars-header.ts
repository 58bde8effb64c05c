import $ from 'jquery';
import type { EventOn } from '../../../../framework/events';
import { OrrinMobile, player } from '../../../application';
import { dueIn, now } from '../../../application/words/clock';
import { countDown, Gains } from '../../../shell';
import { askQuietly } from '../../../views/asking';
import { type Count, flagIn, isEmpty, numberIn, percentOf } from '../../../views/reading';
import type { BaseWars } from '../base-wars';
import type { WarEvents } from '../events';
import { PATHS } from '../paths';
import { WarPart } from '../war-part';
import { gainsIn, type HeaderRecord } from './changes';
import { stateOf, type WarState } from './state';

/** One value above the war, such as health or kills. */
export interface HeaderBox {
  /** Its element is "wars_header_" and this. */
  cell: string;
  icon: string;
  tint: string;
  value: Count | false | undefined;
  /** In place of "faction_wars_hp_value", which is made of the war and the cell. */
  value_id?: string;
  /** With a maximum there is a bar below, else a word. */
  max?: Count;
  label?: string;
  /** In place of the shortened value. */
  text?: string;
  /** Shown in place of the value every other moment: when there is one more of it. */
  clock?: keyof Due;
  /** Over the box, while its owner is down. */
  respawn?: boolean;
  wide?: boolean;
  /** What hears taps on it. */
  id?: string;
  class?: string;
}

/** What goes on, above everything else, with the time that is left. */
export interface Phase {
  icon: string;
  mood: 'frost' | 'ember' | 'moss';
  text: string;
}

/** The player's own, outside the war, and the experience for the next. */
export type Level = Pick<HeaderRecord, 'lvl' | 'lvl_xp' | 'lvl_max' | 'lvl_prog'>;

/** Moments, in seconds since 1970: when the war begins or ends, and when there is more of something. */
interface Due {
  war: number;
  stamina: number;
  token: number;
  respawn: number;
  /** The last answer got lost. */
  news: number;
}

/** What a part of a record may change in both wars. */
const CHANGING = ['health', 'hp_string', 'offer_points', 'r_ts', 'stamina', 'st_timer', 'st_curr'] as const;

/** Seconds between two questions that a clock asks: it ends for all players at once, and the server's may be late. */
const PAUSE = 5;
/** A browser's timer can't wait for a month. */
const HOUR = 3600;

/**
 * What the player has in a war, and the time. It asks by itself when a time is up, and says when that makes the player
 * somebody else in the war.
 */
export abstract class BaseWarsHeader extends WarPart {
  header_data: HeaderRecord = {};
  state: WarState | false = false;
  due: Partial<Due> = {};
  private next_question = 0;
  private gains!: Gains;

  /** The values, in their order. */
  protected abstract boxes(): HeaderBox[];
  protected abstract phase(): Phase;
  protected level(): Level | undefined {
    return undefined;
  }
  /** What a part of a record may change, beside what both wars have. */
  protected abstract readonly changing: readonly (keyof HeaderRecord)[];

  override postInit(options: { parent: BaseWars }): void {
    super.postInit(options);
    this.gains = new Gains((cell) => `#wars_header_${cell}`, `#${this.key}_container`);
    this.framework.subscribe(this, [this.key, 'app_user']);
  }

  handleEvent(...[event, data]: EventOn<'app_user' | 'battle_arena' | 'faction_wars'>): void {
    if (!this.parent.isOpen) return;
    if (event === 'stamina_earned') this.takePurchase();
    else if (event === 'joined_war' || event === 'left_war' || event === 'stamina_purchased') this.renew();
    else if (event === 'render_respawning') this.renderRespawn(data as WarEvents['render_respawning']);
    else if (event === 'wars_header_change') {
      if (Object.keys(data ?? {}).length) this.updateHeader(data as HeaderRecord);
      else this.renew();
    }
  }

  // --- what the server says

  /** The war opens with it, and with what is known of the player anyway. */
  begin(record: HeaderRecord): void {
    this.setElement($(`#${this.key}_header_container`));
    this.header_data = { stamina: player().get('st'), offer_points: player().get('offer_num') };
    this.due = {};
    this.take(record);
    this.update();
  }

  /** With its price: told one after the other, only the last would be seen. */
  private takePurchase(): void {
    const { stamina, offer_points } = this.header_data;
    this.updateHeader({
      stamina: player().get('st') ?? stamina,
      offer_points: player().get('offer_num') ?? offer_points,
    });
  }

  /** What another answer says of the player. */
  updateHeader(news: HeaderRecord): void {
    const { lacking: before } = this;
    const changing = [...CHANGING, ...this.changing];
    this.show(Object.fromEntries(changing.filter((name) => name in news).map((name) => [name, news[name]])));
    // What was full until now may have no clock yet.
    if (this.lacking.some((name) => !before.includes(name) && !this.isToCome(name))) this.renew();
  }

  /** Whoever is down stays down, and clocks run on, also where it isn't said again. */
  private follow(record: HeaderRecord): void {
    this.due = Object.fromEntries(Object.entries(this.due).filter(([, moment = 0]) => moment > now()));
    // They are back.
    if (record.r_ts === false) this.due.respawn = undefined;
    this.show(record);
  }

  protected show(news: HeaderRecord): void {
    const { header_data: before, state } = this;
    this.take(news);
    this.update();
    const gains = gainsIn(before, this.header_data);
    if (gains.length) this.gains.show(gains);
    if (this.state === state) return;
    this.framework.log(`BaseWarsHeader :: Changing State From "${state}" to "${this.state}"`);
    this.tell('user_state_changed');
  }

  /** What is left out stays as it was. */
  private take(news: HeaderRecord): void {
    const { due } = this;
    const { time, st_curr, token_ts, r_ts } = news;
    this.header_data = { ...this.header_data, ...news };
    this.state = stateOf(this.header_data);
    if (!isEmpty(time)) due.war = dueIn(numberIn(time));
    // Without a wait nothing refills.
    if (st_curr !== undefined) due.stamina = numberIn(st_curr) ? dueIn(numberIn(st_curr)) : undefined;
    if (token_ts !== undefined) due.token = numberIn(token_ts) ? dueIn(numberIn(token_ts)) : undefined;
    if (r_ts !== undefined) due.respawn = numberIn(r_ts);
    // By the device's clock they may be down for longer.
    if (flagIn(news.dead) === false) due.respawn = undefined;
  }

  // --- time

  private isToCome(name: keyof Due): boolean {
    return (this.due[name] ?? 0) > now();
  }

  /** What refills, by its clock. */
  private get lacking(): ('stamina' | 'token')[] {
    const { stamina, tokens, tokens_max } = this.header_data;
    const isFull = {
      stamina: numberIn(stamina) >= numberIn(player().get('st_max')),
      token: numberIn(tokens) >= numberIn(tokens_max),
    };
    return (['stamina', 'token'] as const).filter((name) => !isFull[name]);
  }

  /** The soonest of what the header waits for. */
  private wait(isDown: boolean): void {
    clearTimeout(this.next_question);
    const { due } = this;
    const awaited = [due.news, due.war, ...this.lacking.map((name) => due[name]), isDown && due.respawn].filter(
      (moment): moment is number => Boolean(moment),
    );
    if (!awaited.length) return;
    // A moment later: what the server still counts to would be asked for twice.
    const seconds = Math.max(PAUSE, Math.min(HOUR, ...awaited.map((moment) => moment - now() + 1)));
    this.next_question = window.setTimeout(() => this.renew(), seconds * 1000);
  }

  /** Asks for all of it, which says what the player is in the war by now. A lost answer is soon asked for again. */
  async renew(): Promise<void> {
    const isPresent = this.presence();
    if (!this.parent.isOpen) return;
    const { header_data } = this;
    const record = await askQuietly(PATHS[this.key].header);
    if (!isPresent()) return;
    // An attack has said more since: this would take it back.
    if (record && header_data !== this.header_data) await this.renew();
    else if (record) this.follow(record);
    else {
      this.due.news = now();
      this.update();
    }
  }

  /** Until then nobody can attack for them, or be attacked. */
  get isDown(): boolean {
    return this.isToCome('respawn');
  }

  get canAttack(): boolean {
    return this.parent.isFighting && !this.isDown;
  }

  renderRespawn({ r_ts }: { r_ts?: HeaderRecord['r_ts'] }): void {
    if (r_ts) this.show({ r_ts });
  }

  // --- drawing

  /** The values that both wars have. */
  protected vitals(): Record<'health' | 'stamina' | 'favor', HeaderBox> {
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

  /** Also of who is out of it already. */
  protected get isInBattle(): boolean {
    return this.state === 'active_participant' || this.state === 'killed_participant';
  }

  /** All others have nothing in the war yet, and see the time in the lobby. */
  protected update(): void {
    // A moment later it may be over, and nobody would ask again.
    const { key, due, isInBattle, isDown } = this;
    const boxes = isInBattle ? this.boxes().map((box) => this.written(box, isDown)) : [];
    const [phase, level] = isInBattle ? [this.phase(), this.level()] : [];
    this.$el.html(this.draw('wars_header_template', { boxes, phase, level }));
    if (due.war && isInBattle) countDown(this, `#${key}_header_timer`, due.war);
    for (const { cell, clock } of boxes) if (clock) countDown(this, `#${key}_${cell}_clock`, due[clock] ?? 0);
    if (isDown) countDown(this, `#${key}_respawn_timer_contents`, due.respawn ?? 0);
    this.parent.response.follow();
    this.wait(isDown);
  }

  /** With clocks only for what is still to come. */
  private written({ value, max, text, clock, respawn, ...box }: HeaderBox, isDown: boolean) {
    const refills = clock && numberIn(value) < numberIn(max) && this.isToCome(clock);
    return {
      ...box,
      value: text ?? short(value),
      max: max !== undefined && short(max),
      percent: percentOf(value, max),
      clock: refills ? clock : undefined,
      respawn: respawn && isDown,
    };
  }
}

const short = (value: Count | false | undefined): string => `${OrrinMobile.formatNumber(numberIn(value))}`;
