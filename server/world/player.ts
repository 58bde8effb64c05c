import type { Alert, PlayerRecord } from '../../src/game/models/player-record';
import { maxAlliesOf } from './allies';
import type { Arms } from './arms';
import type { Guild } from './guilds';
import type { ItemId } from './items';
import { mergeAnswers } from './merge';
import { Meter } from './meter';

type RecordPart = (player: Player) => Partial<PlayerRecord>;
const parts: RecordPart[] = [];

/** Adds a feature's fields to every player's record: addToRecord((player) => ({ show_forum: isStaff(player) })). */
export const addToRecord = (part: RecordPart): void => void parts.push(part);

/** Skill and favor points for each new level, which also refills energy, stamina and health. */
const LEVEL_UP = { skl_pts: 5, ofr_pts: 2 };

export class Player {
  level = 1;
  /** Experience gained since the last new level. */
  experience = 0;
  skillPoints = 0;
  attack = 5;
  defence = 5;
  cash = 1500;
  /** Favor points, the premium currency. */
  favorPoints = 20;
  /** Coins in the bank, where other players can't steal them. */
  bank = 0;
  loyaltyPoints = 0;
  /** Number of unopened loot chests. */
  lootChests = 0;
  /** Material for buildings, found in loot chests. */
  landParts = 2;
  /** Index of the loadout in use. */
  loadout = 0;
  readonly loadouts: Arms[] = [{}, {}, {}];
  /** Whether the player keeps a personal medic. */
  medic = false;
  /** Extra gold from adventures, in percent. */
  bonusGold = 0;
  /** Contact address. Signing in uses `account` instead. */
  email = '';
  readonly energy = new Meter(20, 180);
  readonly stamina = new Meter(5, 180);
  readonly health = new Meter(100, 60);
  /** Number owned of each item. */
  readonly items: Partial<Record<ItemId, number>> = {};
  /** E-mail address for signing in to the portal, empty without an account. */
  account = '';
  /** Whether the player has no account and can only play on this device. */
  isGuest = false;
  /** Whether the server plays this player. */
  isNeighbour = false;
  /** Change this only with `befriend` and `unfriend`, which update both players. */
  readonly allies = new Set<Player>();
  /** The Inner Circle: each ally with the time since which they have been earning coins, in seconds since 1970. */
  readonly circle = new Map<Player, number>();
  /** Number of hired chieftains. They count towards the clan's size like allies. */
  hired = 0;
  /** Change this only with `joinGuild` and `leaveGuild`, which also update the guild. */
  guild?: Guild;
  readonly since = Math.floor(Date.now() / 1000);
  /** Fields that features have set in this player's record. */
  readonly extraFields: Partial<PlayerRecord> = {};
  /** Achievements to announce in the next response. */
  alerts: Alert[] = [];
  /** Levels gained since the last response. They share one alert, because its card can only name the last level. */
  newLevels = 0;
  /** Record fields for the next response only. */
  oneTimeFields: Partial<PlayerRecord> = {};

  constructor(
    readonly id: number,
    public name: string,
    public picture: string,
  ) {}

  /** Experience needed for the next level. */
  get experienceNeeded(): number {
    return this.level * 10;
  }

  /** Price of a full heal: for each missing point of health as many coins as the player's level. */
  get healPrice(): number {
    return this.level * Math.max(0, this.health.max - this.health.value());
  }

  /** Adds experience. Whatever a new level doesn't need counts towards the next one. */
  gainExperience(points: number): void {
    this.experience += points;
    while (this.experience >= this.experienceNeeded) {
      this.experience -= this.experienceNeeded;
      this.level += 1;
      this.skillPoints += LEVEL_UP.skl_pts;
      this.favorPoints += LEVEL_UP.ofr_pts;
      for (const meter of [this.energy, this.stamina, this.health]) meter.refill();
      this.newLevels += 1;
    }
  }

  gainItem(id: ItemId, count = 1): void {
    this.items[id] = (this.items[id] ?? 0) + count;
  }

  /** Returns the player's record for the client. */
  record(now = Date.now()): Partial<PlayerRecord> {
    const { newLevels: levels } = this;
    const reached = { skl_pts: levels * LEVEL_UP.skl_pts, ofr_pts: levels * LEVEL_UP.ofr_pts };
    return {
      u_id: this.id,
      name: this.name,
      src: this.picture,
      char_sel: false,
      install: this.since,
      lvl: this.level,
      lvl_xp: this.experience,
      lvl_max: this.experienceNeeded,
      lvl_prog: Math.floor((this.experience / this.experienceNeeded) * 100),
      lvl_up: levels > 0,
      alert: levels ? [reached, ...this.alerts] : this.alerts,
      skl: this.skillPoints,
      att: this.attack,
      def: this.defence,
      cash: this.cash,
      cash_num: this.cash,
      formatted_cash: this.cash.toLocaleString('en'),
      bank: this.bank,
      offer_num: this.favorPoints,
      loc_name: 'Home Fjord',
      gen_friend: this.allies.size,
      gen_max_friend: maxAlliesOf(this),
      gen_hired: this.hired,
      ...this.meters(now),
      ...mergeAnswers({}, ...parts.map((part) => part(this))),
      ...this.extraFields,
      ...this.oneTimeFields,
    };
  }

  /** Returns energy, stamina and health. The client keeps counting from the last values it received. */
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
  [`${key}_curr`]: meter.secondsToNext(now),
  [`${key}_step`]: meter.step,
  // The client sells refills only at or below this value.
  [`${key}_cutoff`]: Math.floor(meter.max / 4),
});
