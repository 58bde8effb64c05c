import Backbone from 'backbone';
import $ from 'jquery';
import type { Framework } from '../../framework/index';
import { OrrinMobile } from '../application';
import { now, secondsFromNow } from '../application/formatting/clock';
import { showCountdown } from '../shell';
import { numberIn } from '../views/server-values';
import { type BossBattleData, clockId } from './record';

/** A battle, shared by its row in a list and its own screen. */
export class BossModel extends Backbone.Model<BossBattleData> {
  declare attributes: BossBattleData;
  declare framework: Framework;
  /** When a world boss may be attacked again. */
  next_attack = 0;
  /** When the battle is lost. */
  private due = 0;

  init(framework: Framework): void {
    this.framework = framework;
    this.keepTime();
    this.on('change:timer', () => {
      this.keepTime();
      this.initializeTimer();
    });
  }

  /** Whenever the clock of the battle has just been drawn: on the page, or on a row that isn't there yet. */
  initializeTimer(place: JQuery = $(document.body)): void {
    const id = clockId(this.attributes);
    // Ids may begin with a digit, which `#` doesn't allow.
    const clock = place.find(`[id="${id}"]`);
    const done = () => this.trigger('expired');
    if (clock.length && this.due) showCountdown(this, clock, this.due, { identifier: id, done });
  }

  /**
   * Applies a newer record of the battle. The amounts for "Heal & Attack" stay as the player has chosen them, because the
   * server only knows those of the last action that succeeded.
   */
  update(boss: BossBattleData): void {
    const chosen = this.get('attack_heal_combo')?.last_amounts;
    const combo = boss.attack_heal_combo;
    this.set(combo && chosen ? { ...boss, attack_heal_combo: { ...combo, last_amounts: chosen } } : boss);
  }

  isRecharging(): boolean {
    return this.next_attack > now();
  }

  private keepTime(): void {
    const { time = 0, next_time = 0 } = this.get('timer') ?? {};
    this.due = numberIn(time) > 0 ? secondsFromNow(time) : 0;
    this.next_attack = numberIn(next_time) > 0 ? secondsFromNow(next_time) : 0;
  }
}

/** A new one for what an answer says of a boss. One that a list keeps counts on. */
export function modelOf(boss: BossBattleData | BossModel): BossModel {
  const { framework } = OrrinMobile;
  if (boss instanceof BossModel) return boss;
  const model = new BossModel(boss);
  model.init(framework);
  return model;
}
