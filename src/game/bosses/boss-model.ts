import Backbone from 'backbone';
import $ from 'jquery';
import type { Framework } from '../../framework/index';
import { OrrinMobile } from '../application';
import { now, secondsFromNow } from '../application/formatting/clock';
import { showCountdown } from '../shell';
import { numberIn } from '../views/server-values';
import { type BossBattleData, clockId } from './record';

/** A battle against a boss. Its row in a list and its own screen share the model. */
export class BossModel extends Backbone.Model<BossBattleData> {
  declare attributes: BossBattleData;
  declare framework: Framework;
  /** Time at which a world boss can be attacked again. */
  next_attack = 0;
  /** Time at which the battle is lost, or 0 without a limit. */
  private endsAt = 0;

  init(framework: Framework): void {
    this.framework = framework;
    this.readTimer();
    this.on('change:timer', () => {
      this.readTimer();
      this.initializeTimer();
    });
  }

  /** Starts the countdown after the battle's clock was drawn. `container` is for rows that aren't on the page yet. */
  initializeTimer(container: JQuery = $(document.body)): void {
    const id = clockId(this.attributes);
    // Ids may begin with a digit, which `#` doesn't allow.
    const clock = container.find(`[id="${id}"]`);
    const done = () => this.trigger('expired');
    if (clock.length && this.endsAt) showCountdown(this, clock, this.endsAt, { identifier: id, done });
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

  private readTimer(): void {
    const { time = 0, next_time = 0 } = this.get('timer') ?? {};
    this.endsAt = numberIn(time) > 0 ? secondsFromNow(time) : 0;
    this.next_attack = numberIn(next_time) > 0 ? secondsFromNow(next_time) : 0;
  }
}

/** Returns a model for a boss from an answer. Existing models stay the same, so that their countdown goes on. */
export function modelOf(boss: BossBattleData | BossModel): BossModel {
  const { framework } = OrrinMobile;
  if (boss instanceof BossModel) return boss;
  const model = new BossModel(boss);
  model.init(framework);
  return model;
}
