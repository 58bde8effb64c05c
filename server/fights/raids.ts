// Reports to players who were attacked by a neighbour or by another player.
import { now } from '../world/clock';
import { addToHistory } from '../world/history';
import { announce } from '../world/notices';
import type { Player } from '../world/player';
import { feudWith, recordFight } from './feuds';

/** Result of an attack, from the point of view of the attacked player. */
export interface AttackReport {
  won: boolean;
  /** Coins that the loser paid to the winner. */
  coins: number;
  /** Health that the attacker lost. */
  dealt: number;
  /** Health that the attacked player lost. */
  taken: number;
  /** Coins from a trap. */
  bounty?: number;
}

/** Adds the attack to the player's history and to their rivals. */
export function recordAttack(player: Player, enemy: Player, { won, coins }: Pick<AttackReport, 'won' | 'coins'>): void {
  recordFight(player, enemy, won);
  feudWith(player, enemy).lastAttack = now();
  const text = won
    ? `${enemy.name} attacked you, lost and left ${coins} coins behind.`
    : `${enemy.name} attacked you and took ${coins} coins.`;
  addToHistory(player, { type: 'raid', title: won ? 'Raid Repelled' : 'Raid', text, other: enemy });
}

/** Shows the attack at the top of the player's screen. */
export const announceAttack = (
  player: Player,
  enemy: Player,
  { won, coins, dealt, taken, bounty = 0 }: AttackReport,
): void =>
  announce(player, {
    event_type_code: won ? '2' : '3',
    event_data_array: {
      '%opponent_alias%': enemy.name,
      '%opponent_user_id%': String(enemy.id),
      '%cash%': Math.abs((won ? coins : -coins) + bounty).toLocaleString('en'),
      '%experience%': `${won ? 1 : 0} XP${bounty ? '. Your bounty trap has paid' : ''}`,
      '%dmg_dealt%': String(dealt),
      '%dmg_taken%': String(taken),
    },
  });
