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
import { attackOf, defenceOf, maxHealthOf, opponentsOf, ranked, Side } from '../side';

const DEFEAT_SECONDS = 5 * MINUTE;
/** Seconds between two actions of neighbours. */
const NEIGHBOUR_ACTION_INTERVAL = 5;
/** Health of a guild before that of its members is added. */
const BASE_HEALTH = 500;
/** At most 10 heals in 15 minutes. Each restores a tenth of the guild's health. */
export const HEALS = { most: 10, time: 15 * MINUTE, share: 10 };
/** Attacks and heals that a member needs for a reward. */
export const MIN_ACTIONS = 5;

/** Lowest sum of the members' skills in each division, from A to E. */
const DIVISIONS = [400, 200, 120, 60, 0];
const LETTERS = 'ABCDE';

/** War tokens of each player, who keeps them from war to war. */
export const tokensOf = createStore((_player: Player) => new Meter(50, MINUTE));

/** What a member has done in one war. */
class MemberStats {
  points = 0;
  attacks = 0;
  wins = 0;
  losses = 0;
  kills = 0;
  deaths = 0;
  heals = 0;
  refills = 0;
  readonly saved = new Set<Band>();
  /** Number of times that the member has refreshed the list of opponents. */
  refreshes = 0;
  last?: Band;
  reward?: { overall: Pay; division: Pay };
  isPaid = false;

  get actions(): number {
    return this.attacks + this.heals;
  }
}

/** A guild in one war. */
export class Band extends Side {
  /** Members who take part. Filled when the war begins. */
  readonly memberStats = new Map<Player, MemberStats>();
  /** Members who have opted out. */
  readonly absent = new Set<Player>();
  /** Index of the division, from 0 for A. */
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

  /** Recalculates health and division from the members who take part. */
  gather(): void {
    const sum = (value: (member: Player) => number) => this.members.reduce((total, member) => total + value(member), 0);
    this.maxHealth = BASE_HEALTH + sum(maxHealthOf);
    this.health = this.maxHealth;
    this.division = DIVISIONS.findIndex((least) => sum(({ attack, defence }) => attack + defence) >= least);
  }

  statsOf(player: Player): MemberStats {
    const stats = this.memberStats.get(player) ?? new MemberStats();
    this.memberStats.set(player, stats);
    return stats;
  }

  /** Returns the remaining heals, and the seconds until all of them are available again. */
  healsAt(moment: number): { left: number; seconds: number } {
    const { since, count } = this.healed;
    const seconds = since + HEALS.time - moment;
    return seconds > 0 ? { left: HEALS.most - count, seconds } : { left: HEALS.most, seconds: 0 };
  }

  /** Heals the guild and returns the restored health. */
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

  bandWithId(id: string): Band | undefined {
    return this.bands.find((band) => band.id === id);
  }

  /** Returns the guild for which the player fights. Nobody can change sides before the war is over. */
  bandOf(player: Player): Band | undefined {
    const own = this.bands.find(({ memberStats }) => memberStats.has(player));
    if (now() >= this.ends) return own;
    if (own) return own.guild === player.guild ? own : undefined;
    const band = this.bands.find(({ guild, absent }) => guild === player.guild && !absent.has(player));
    // Players who join the guild during the war take part from now on.
    if (this.isRunning) band?.statsOf(player);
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
    this.catchUp(NEIGHBOUR_ACTION_INTERVAL, (at) => {
      this.revive(at);
      const band = pickRandom(this.bands.filter(({ isDown, members }) => !isDown && members.some(isNeighbour)));
      const member = band && pickRandom(band.members.filter(isNeighbour));
      if (band && member) this.act(band, member, at);
    });
    this.revive(Math.min(now(), this.ends));
  }

  private revive(at: number): void {
    for (const band of this.bands) if (band.isDown && band.backAt <= at) band.revive();
  }

  /** Enrolls guilds in war mode, and those of neighbours one after the other. */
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
      if (this.hasBegun) for (const member of band.members) band.statsOf(member);
    }
  }

  /** Lets a neighbour heal a badly wounded guild, or attack another one. */
  private act(band: Band, member: Player, at: number): void {
    if (!tokensOf(member).spend(1)) return;
    if (band.health < band.maxHealth / 2 && band.healsAt(at).left) {
      band.heal(at);
      band.statsOf(member).heals += 1;
      return;
    }
    const other = pickRandom(opponentsOf(band, this.bands));
    if (other) this.fight(band, member, other, 1, at);
  }

  /** Attacks another guild, which one of its members defends. */
  fight(band: Band, member: Player, other: Band, tokens: number, at: number) {
    const guard = pickRandom(other.members);
    const force = { attack: tokens * attackOf(member), defence: guard ? tokens * defenceOf(guard) : 0 };
    const result = band.attack(other, force, at, at + DEFEAT_SECONDS);
    const stats = band.statsOf(member);
    stats.points += result.points;
    stats.attacks += 1;
    stats[result.won ? 'wins' : 'losses'] += 1;
    stats.kills += Number(result.killed);
    stats.deaths += Number(band.isDown);
    return result;
  }
}

const isNeighbour = (player: Player): boolean => player.isNeighbour;

export const guildWars = everyHour(50, GuildWar);

/**
 * Returns the rewards for the ranks of the player's guild. They are calculated once, so that a new level doesn't change
 * them.
 */
export function payOf(war: GuildWar, band: Band, player: Player): NonNullable<MemberStats['reward']> {
  const stats = band.statsOf(player);
  stats.reward ??= {
    overall: payFor(player, 'overall', war.rankOf(band)),
    division: payFor(player, 'division', war.rankOf(band, war.inDivision(band.division))),
  };
  return stats.reward;
}

/** With `--event`, new players get a guild that takes part, and have earned its reward. */
whenWelcomed((player, world) => {
  // Read the wars first: this ends the last one before the player is in a guild, so that it doesn't count them.
  const { current, last } = guildWars(world);
  if (!takesNewcomers(world)) return;
  const band = (current.isRunning ? current : last).bands.find(({ guild }) => hasFreePlace(guild));
  if (!band) return;
  admit(world, band.guild, player);
  if (!current.isRunning) band.statsOf(player).attacks = MIN_ACTIONS;
});
