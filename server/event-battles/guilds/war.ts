import { detailsOf, hasFreePlace } from '../../factions/details';
import { admit } from '../../factions/joining';
import { createStore, whenWelcomed } from '../../world';
import { MINUTE, now } from '../../world/clock';
import type { Guild } from '../../world/guilds';
import { pickRandom } from '../../world/luck';
import { Meter } from '../../world/meter';
import type { Player } from '../../world/player';
import { everyHour, takesNewcomers, War } from '../clock';
import { type Pay, payFor } from '../rewards';
import { attackOf, defenceOf, healthOf, opponentsOf, ranked, Side } from '../side';

const REST = 5 * MINUTE;
/** Seconds from one blow among neighbours to the next. */
const PACE = 5;
/** What even the smallest guild can take. */
const WALLS = 500;
/** Ten heals in a quarter of an hour, each of a tenth. */
export const HEALS = { most: 10, time: 15 * MINUTE, share: 10 };
/** Who has done less isn't paid. */
export const DUTY = 5;

/** From which skill of all members on a guild is in each division. The last one is for the rest. */
const DIVISIONS = [400, 200, 120, 60, 0];
const LETTERS = 'ABCDE';

/** War tokens, which each player keeps from one war to the next. */
export const tokensOf = createStore((_player: Player) => new Meter(50, MINUTE));

/** What a member has done in a war. */
class Service {
  points = 0;
  attacks = 0;
  wins = 0;
  losses = 0;
  kills = 0;
  deaths = 0;
  heals = 0;
  refills = 0;
  readonly saved = new Set<Band>();
  /** How often they have asked for other opponents, and whom they attacked last. */
  draws = 0;
  last?: Band;
  reward?: { overall: Pay; division: Pay };
  isPaid = false;

  get actions(): number {
    return this.attacks + this.heals;
  }
}

/** A guild at war. */
export class Band extends Side {
  /** From the beginning of the war on. */
  readonly services = new Map<Player, Service>();
  /** Members who stay at home. */
  readonly absent = new Set<Player>();
  /** The place of its division, from 0. */
  division = 0;
  private healed = { since: 0, count: 0 };

  constructor(readonly guild: Guild) {
    super(guild.name, guild.flag, 0);
    this.gather();
  }

  get members(): Player[] {
    return [...this.guild.members].filter((member) => !this.absent.has(member));
  }

  get letter(): string {
    return LETTERS.charAt(this.division);
  }

  /** Counts who comes along. */
  gather(): void {
    const sum = (value: (member: Player) => number) => this.members.reduce((total, member) => total + value(member), 0);
    this.maxHealth = WALLS + sum(healthOf);
    this.health = this.maxHealth;
    this.division = DIVISIONS.findIndex((least) => sum(({ attack, defence }) => attack + defence) >= least);
  }

  serviceOf(player: Player): Service {
    const service = this.services.get(player) ?? new Service();
    this.services.set(player, service);
    return service;
  }

  /** How many heals are left, and for how many seconds that is so. */
  healsAt(moment: number): { left: number; seconds: number } {
    const { since, count } = this.healed;
    const seconds = since + HEALS.time - moment;
    return seconds > 0 ? { left: HEALS.most - count, seconds } : { left: HEALS.most, seconds: 0 };
  }

  /** Gives what came back. */
  heal(moment: number): number {
    if (!this.healsAt(moment).seconds) this.healed = { since: moment, count: 0 };
    this.healed.count += 1;
    const points = Math.min(this.maxHealth - this.health, Math.ceil(this.maxHealth / HEALS.share));
    this.health += points;
    return points;
  }
}

export class GuildWar extends War {
  bands: Band[] = [];
  private hasBegun = false;

  with(id: string): Band | undefined {
    return this.bands.find((band) => band.id === id);
  }

  /** Whom the player fights for. Nobody changes sides before it is over. */
  of(player: Player): Band | undefined {
    const own = this.bands.find(({ services }) => services.has(player));
    if (now() >= this.ends) return own;
    if (own) return own.guild === player.guild ? own : undefined;
    const band = this.bands.find(({ guild, absent }) => guild === player.guild && !absent.has(player));
    // Somebody who has joined the guild since it began.
    if (this.isRunning) band?.serviceOf(player);
    return band;
  }

  rankOf(band: Band, bands = this.bands): number {
    return 1 + ranked(bands).indexOf(band);
  }

  inDivision(division: number): Band[] {
    return this.bands.filter((band) => band.division === division);
  }

  advance(): void {
    if (!this.hasBegun) this.gather();
    this.catchUp(PACE, (at) => {
      this.rise(at);
      const band = pickRandom(this.bands.filter(({ isDown, members }) => !isDown && members.some(isNeighbour)));
      const member = band && pickRandom(band.members.filter(isNeighbour));
      if (band && member) this.act(band, member, at);
    });
    this.rise(Math.min(now(), this.ends));
  }

  private rise(at: number): void {
    for (const band of this.bands) if (band.isDown && band.back <= at) band.rise();
  }

  /** Guilds in war mode come by themselves, and so do those of neighbours, one after the other. */
  private gather(): void {
    for (const [index, guild] of [...this.world.guilds.values()].entries()) {
      const isDue = [...guild.members].every(isNeighbour) && now() >= this.starts - (25 - 4 * index) * MINUTE;
      const isIn = this.bands.some((band) => band.guild === guild);
      if (!isIn && (isDue || detailsOf(guild).settings.war === 1)) this.bands.push(new Band(guild));
    }
    this.hasBegun = now() >= this.starts;
    if (this.hasBegun) this.bands = this.bands.filter(({ members }) => members.length);
    for (const band of this.bands) {
      band.gather();
      if (this.hasBegun) for (const member of band.members) band.serviceOf(member);
    }
  }

  /** A neighbour sees to the wounded first. */
  private act(band: Band, member: Player, at: number): void {
    if (!tokensOf(member).spend(1)) return;
    if (band.health < band.maxHealth / 2 && band.healsAt(at).left) {
      band.heal(at);
      band.serviceOf(member).heals += 1;
      return;
    }
    const other = pickRandom(opponentsOf(band, this.bands));
    if (other) this.fight(band, member, other, 1, at);
  }

  /** One of their members answers. */
  fight(band: Band, member: Player, other: Band, tokens: number, at: number) {
    const guard = pickRandom(other.members);
    const force = { attack: tokens * attackOf(member), defence: guard ? tokens * defenceOf(guard) : 0 };
    const blow = band.strike(other, force, at, at + REST);
    const service = band.serviceOf(member);
    service.points += blow.points;
    service.attacks += 1;
    service[blow.won ? 'wins' : 'losses'] += 1;
    service.kills += Number(blow.killed);
    service.deaths += Number(band.isDown);
    return blow;
  }
}

const isNeighbour = (player: Player): boolean => player.isNeighbour;

export const guildWars = everyHour(50, GuildWar);

/** What the member's guild and their own place in it were worth when they first asked. */
export function payOf(war: GuildWar, band: Band, player: Player): NonNullable<Service['reward']> {
  const service = band.serviceOf(player);
  service.reward ??= {
    overall: payFor(player, 'overall', war.rankOf(band)),
    division: payFor(player, 'division', war.rankOf(band, war.inDivision(band.division))),
  };
  return service.reward;
}

/** Who comes too late for a war that the server begins with has a guild there, and has done their duty. */
whenWelcomed((player, world) => {
  // The last war was before their time.
  const { current, last } = guildWars(world);
  if (!takesNewcomers(world)) return;
  const band = (current.isRunning ? current : last).bands.find(({ guild }) => hasFreePlace(guild));
  if (!band) return;
  admit(world, band.guild, player);
  if (!current.isRunning) band.serviceOf(player).attacks = DUTY;
});
