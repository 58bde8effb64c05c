import type { PlayerRecord } from '../../src/game/models/player-record';
import { Meter } from './meter';

export class Player {
  level = 1;
  /** Gathered in this level. */
  experience = 0;
  skillPoints = 0;
  cash = 1500;
  /** Favor points, the premium currency. */
  favorPoints = 20;
  readonly energy = new Meter(20, 180);
  readonly stamina = new Meter(5, 180);
  readonly health = new Meter(100, 60);
  readonly since = Math.floor(Date.now() / 1000);
  /** What features add to the player's record. */
  readonly more: Partial<PlayerRecord> = {};

  constructor(
    readonly id: number,
    public name: string,
    public picture: string,
  ) {}

  /** Experience that the level needs. */
  get needed(): number {
    return this.level * 10;
  }

  /** What the client knows of its player. */
  record(now = Date.now()): Partial<PlayerRecord> {
    return {
      u_id: this.id,
      name: this.name,
      src: this.picture,
      char_sel: false,
      install: this.since,
      lvl: this.level,
      lvl_xp: this.experience,
      lvl_max: this.needed,
      lvl_prog: Math.floor((this.experience / this.needed) * 100),
      skl: this.skillPoints,
      cash: this.cash,
      cash_num: this.cash,
      formatted_cash: this.cash.toLocaleString('en'),
      offer_num: this.favorPoints,
      // No room for more allies, so nobody is asked to invite any.
      gen_friend: 1,
      gen_max_friend: 1,
      ...this.meters(now),
      ...this.more,
    };
  }

  /** Energy, stamina and health. The client counts on by itself from the last that it got. */
  meters(now = Date.now()): Partial<PlayerRecord> {
    return {
      ...fields('en', this.energy, now),
      ...fields('st', this.stamina, now),
      ...fields('hp', this.health, now),
    };
  }
}

const fields = (key: 'en' | 'st' | 'hp', meter: Meter, now: number): Partial<PlayerRecord> => ({
  [key]: meter.value(now),
  [`${key}_max`]: meter.max,
  [`${key}_prog`]: Math.floor((meter.value(now) / meter.max) * 100),
  [`${key}_curr`]: meter.next(now),
  [`${key}_step`]: meter.step,
  // At or below this many a refill may be bought.
  [`${key}_cutoff`]: Math.floor(meter.max / 4),
});
