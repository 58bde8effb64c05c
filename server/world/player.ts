import type { Alert, PlayerRecord } from '../../src/game/models/player-record';
import { roomIn } from './allies';
import type { Arms } from './arms';
import type { Guild } from './guilds';
import type { ItemId } from './items';
import { join } from './join';
import { Meter } from './meter';

type RecordPart = (player: Player) => Partial<PlayerRecord>;
const parts: RecordPart[] = [];

/** What a feature tells of every player: addToRecord((player) => ({ show_forum: isStaff(player) })). */
export const addToRecord = (part: RecordPart): void => void parts.push(part);

/** What each new level brings, beside full energy, stamina and health. */
const LEVEL_UP = { skl_pts: 5, ofr_pts: 2 };

export class Player {
  level = 1;
  /** Gathered in this level. */
  experience = 0;
  skillPoints = 0;
  attack = 5;
  defence = 5;
  cash = 1500;
  /** Favor points, the premium currency. */
  favorPoints = 20;
  /** Coins that nobody can rob. */
  bank = 0;
  loyaltyPoints = 0;
  /** Those that wait to be opened. */
  lootChests = 0;
  /** To build with. Chests hold more. */
  landParts = 2;
  /** Which of the three is in use, from 0. */
  loadout = 0;
  readonly loadouts: Arms[] = [{}, {}, {}];
  /** Whether the player keeps a personal medic. */
  medic = false;
  /** What adventures bring beyond their usual gold, in percent. */
  bonusGold = 0;
  /** Where letters reach the player. Signing in goes by the account's own. */
  email = '';
  readonly energy = new Meter(20, 180);
  readonly stamina = new Meter(5, 180);
  readonly health = new Meter(100, 60);
  /** How many of each. */
  readonly items: Partial<Record<ItemId, number>> = {};
  /** The e-mail that opens this player on the portal. */
  account = '';
  /** Known by the device only: nobody can sign in as this player elsewhere. */
  isGuest = false;
  /** Was here before anybody signed in, and acts by itself. */
  isNeighbour = false;
  /** Changed by `befriend` and `partWith` only, since both sides are. */
  readonly allies = new Set<Player>();
  /** The allies at the player's own fire, each with the time up to which they have paid for it. */
  readonly circle = new Map<Player, number>();
  /** Chieftains who fight for favor points. They count wherever allies do. */
  hired = 0;
  /** Changed by `joinGuild` and `leaveGuild` only. */
  guild?: Guild;
  readonly since = Math.floor(Date.now() / 1000);
  /** What features add to this player's record. */
  readonly more: Partial<PlayerRecord> = {};
  /** Achievements that the next answer tells of. */
  alerts: Alert[] = [];
  /** The levels that it tells of, in one alert: the card for it can only name the last. */
  newLevels = 0;
  /** What else the next answer tells, and no other. */
  news: Partial<PlayerRecord> = {};

  constructor(
    readonly id: number,
    public name: string,
    public picture: string,
  ) {}

  /** Experience that the level needs. */
  get needed(): number {
    return this.level * 10;
  }

  /** A coin for each missing point of health, times the level. */
  get healPrice(): number {
    return this.level * Math.max(0, this.health.max - this.health.value());
  }

  /** Experience that is too much for the level counts for the next. */
  gainExperience(points: number): void {
    this.experience += points;
    while (this.experience >= this.needed) {
      this.experience -= this.needed;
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

  /** What the client knows of its player. */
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
      lvl_max: this.needed,
      lvl_prog: Math.floor((this.experience / this.needed) * 100),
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
      gen_max_friend: roomIn(this),
      gen_hired: this.hired,
      ...this.meters(now),
      ...join({}, ...parts.map((part) => part(this))),
      ...this.more,
      ...this.news,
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
