import { createStore } from '../world';
import { countActions } from '../world/actions';
import type { Player } from '../world/player';
import type { Refusal } from './access';
import { type Battle, canCollect, type Fighter, type Gain } from './battles';
import { type Boss, coinsOf, xpOf } from './bosses';
import { giveReward } from './rules';

/** Every third kill of a boss brings its epic item. */
export const KILLS_PER_EPIC = 3;
/** Percent of the boss's health that a helper must take for an item. */
const MIN_DAMAGE_PERCENT = 2;
/** Actions in a raid that earn an item. Further actions raise the chance of an epic one. */
const MIN_RAID_ACTIONS = 20;
const MAX_EPIC_CHANCE = 0.75;

/** How often a player has killed each boss. */
const killCounts = createStore((_player: Player) => new Map<Boss, number>());
export const killsOf = (player: Player, boss: Boss): number => killCounts(player).get(boss) ?? 0;

/** Pays the player's reward for a kill. Fails if there is none or it was collected before. */
export function collect(player: Player, battle: Battle): Gain | Refusal {
  const { boss, fighters } = battle;
  const fighter = fighters.get(player);
  if (!fighter || !canCollect(battle, player)) return { msg: "There's no reward for you here." };
  killCounts(player).set(boss, killsOf(player, boss) + 1);
  const isEpic =
    boss.kind === 'raid' ? Math.random() < epicChance(fighter) : killsOf(player, boss) % KILLS_PER_EPIC === 0;
  const found = rewardProgress(player, battle) < 100 ? undefined : isEpic ? boss.epic : boss.common;
  fighter.reward = { cash: coinsOf(boss), xp: xpOf(boss), found };
  giveReward(player, battle, fighter.reward);
  countActions(player, { [boss.kind === 'raid' ? 'raids' : 'bosses']: 1 });
  return fighter.reward;
}

const minDamage = ({ health }: Boss): number => Math.ceil((health * MIN_DAMAGE_PERCENT) / 100);

/** Returns the player's progress towards an item, in percent. */
export function rewardProgress(player: Player, { boss, owner, fighters }: Battle): number {
  const { actions = 0, damage = 0 } = fighters.get(player) ?? {};
  if (boss.kind === 'raid') return Math.min(100, (100 * actions) / MIN_RAID_ACTIONS);
  if (!owner || owner === player) return 100;
  return Math.min(100, Math.floor((100 * damage) / minDamage(boss)));
}

const epicChance = ({ actions }: Pick<Fighter, 'actions'>): number =>
  actions < MIN_RAID_ACTIONS ? 0 : Math.min(MAX_EPIC_CHANCE, actions / 100);
