// What players learn of whoever has come to fight them: a neighbour, or another player.
import { now } from '../world/clock';
import { addToHistory } from '../world/history';
import { announce } from '../world/notices';
import type { Player } from '../world/player';
import { feudWith, remember } from './feuds';

/** How it went for whoever was attacked. */
export interface Raid {
  won: boolean;
  /** What the loser has left with the winner. */
  coins: number;
  /** Health of the enemy, and of the player. */
  dealt: number;
  taken: number;
  /** What a trap has paid beside. */
  bounty?: number;
}

/** Found among what has happened, and among the rivals. */
export function recordRaid(player: Player, enemy: Player, { won, coins }: Pick<Raid, 'won' | 'coins'>): void {
  remember(player, enemy, won);
  feudWith(player, enemy).came = now();
  const text = won
    ? `${enemy.name} came for your gold, and left ${coins} coins behind.`
    : `${enemy.name} has taken ${coins} coins.`;
  addToHistory(player, { type: 'raid', title: won ? 'Raid Beaten Off' : 'Raid', text, other: enemy });
}

/** Told at the top of the screen of a player who is here. */
export const announceRaid = (player: Player, enemy: Player, { won, coins, dealt, taken, bounty = 0 }: Raid): void =>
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
