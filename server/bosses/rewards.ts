import { createStore } from '../world';
import { countActions } from '../world/actions';
import type { Player } from '../world/player';
import type { Refusal } from './access';
import { awaitsReward, type Battle, type Fighter, type Gain } from './battles';
import { type Boss, coinsOf, xpOf } from './bosses';
import { pay } from './rules';

/** One kill in so many leaves the better of two things. */
export const EPIC = 3;
/** A helper finds something only after so many percent of the damage. */
const SHARE = 2;
/** In a raid it takes so many actions. More of them make the better one likelier, to some degree. */
const ACTIONS = 20;
const MOST_LUCK = 0.75;

/** How often the player has killed each boss. */
const trophies = createStore((_player: Player) => new Map<Boss, number>());
export const killsOf = (player: Player, boss: Boss): number => trophies(player).get(boss) ?? 0;

/** Pays everybody who has helped, once. */
export function collect(player: Player, battle: Battle): Gain | Refusal {
  const { boss, fighters } = battle;
  const fighter = fighters.get(player);
  if (!fighter || !awaitsReward(battle, player)) return { msg: 'There is nothing left for you here.' };
  trophies(player).set(boss, killsOf(player, boss) + 1);
  const isEpic = boss.kind === 'raid' ? Math.random() < luckOf(fighter) : killsOf(player, boss) % EPIC === 0;
  const found = partOf(player, battle) < 100 ? undefined : isEpic ? boss.epic : boss.common;
  fighter.reward = { cash: coinsOf(boss), xp: xpOf(boss), found };
  pay(player, battle, fighter.reward);
  countActions(player, { [boss.kind === 'raid' ? 'raids' : 'bosses']: 1 });
  return fighter.reward;
}

const leastDamage = ({ health }: Boss): number => Math.ceil((health * SHARE) / 100);

/** How far the player is on the way to finding something, in percent. */
export function partOf(player: Player, { boss, owner, fighters }: Battle): number {
  const { actions = 0, damage = 0 } = fighters.get(player) ?? {};
  if (boss.kind === 'raid') return Math.min(100, (100 * actions) / ACTIONS);
  if (!owner || owner === player) return 100;
  return Math.min(100, Math.floor((100 * damage) / leastDamage(boss)));
}

const luckOf = ({ actions }: Pick<Fighter, 'actions'>): number =>
  actions < ACTIONS ? 0 : Math.min(MOST_LUCK, actions / 100);
