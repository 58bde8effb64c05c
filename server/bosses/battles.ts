import type { World } from '../world';
import { HOUR, now } from '../world/clock';
import type { ItemId } from '../world/items';
import type { Player } from '../world/player';
import type { Boss } from './bosses';
import { raidEvents } from './raid-events';

/** A lost battle can be looked at for so long. Then the boss can be found anew. */
const REST = HOUR;

export interface Battle {
  id: number;
  world: World;
  boss: Boss;
  /** Nobody owns a world boss. */
  owner?: Player;
  /** Seconds since 1970, as all moments here. */
  since: number;
  ends: number;
  /** What the boss has left. */
  health: number;
  killed?: number;
  /** In the order in which they joined. */
  fighters: Map<Player, Fighter>;
  /** Everybody may join. */
  isPublic: boolean;
}

/** What somebody has done in a battle, and got for it. */
export interface Fighter {
  damage: number;
  /** Health lost. */
  taken: number;
  attacks: number;
  coins: number;
  xp: number;
  /** When they did anything. */
  last: number;
  /** What the dead boss has paid. */
  reward?: Gain;
}

export interface Gain {
  cash: number;
  xp: number;
  found?: ItemId;
}

export const isOpen = ({ killed, ends }: Battle): boolean => !killed && ends > now();

/** Whoever has joined once stays. */
export function join({ fighters }: Battle, player: Player): Fighter {
  const newcomer: Fighter = { damage: 0, taken: 0, attacks: 0, coins: 0, xp: 0, last: 0 };
  const fighter = fighters.get(player) ?? newcomer;
  fighters.set(player, fighter);
  return fighter;
}

/** Takes the boss so much health, or what it has left. */
export function strike(battle: Battle, player: Player, force: number, at = now()): { fighter: Fighter; dam: number } {
  const fighter = join(battle, player);
  const dam = Math.min(battle.health, Math.max(1, Math.round(force)));
  battle.health -= dam;
  fighter.damage += dam;
  fighter.attacks += 1;
  fighter.last = at;
  raidEvents.hear(player, { kind: 'attack', battle, points: dam });
  if (!battle.health) die(battle, at);
  return { fighter, dam };
}

function die(battle: Battle, at: number): void {
  battle.killed = at;
  for (const [helper, { attacks, damage }] of battle.fighters) {
    if (attacks) raidEvents.hear(helper, { kind: 'kill', battle, points: damage });
  }
}

export function awaitsReward({ killed, fighters }: Battle, player: Player): boolean {
  const fighter = fighters.get(player);
  return Boolean(killed && fighter?.attacks && !fighter.reward);
}

/** Nothing is left to do or to see there. A killed boss is back when its time would have been up. */
export const isPast = (battle: Battle, player: Player): boolean =>
  battle.ends + (battle.killed ? 0 : REST) <= now() && !awaitsReward(battle, player);
