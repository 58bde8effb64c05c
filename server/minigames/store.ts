import type { ShotsBought, Tier } from '../../src/game/minigames/answers';
import { payFavorPoints } from '../world/favor-points';
import type { Player } from '../world/player';
import { count, GAME_OVER, type Game, recordOf } from './game';
import { gameWith } from './games';

export const tiersOf = ({ tiers, unit }: Game): Tier[] =>
  tiers.map((tier) => ({ payout: count(tier.count, unit), cost: tier.cost }));

/** Buys a tier of the game's stock. `place` counts the tiers from 1. */
export function buyStock(player: Player, id: string, place: string): ShotsBought {
  const game = gameWith(id);
  const tier = game?.tiers[Number(place) - 1];
  if (!game || !tier)
    return { response: { txn: false, message: game ? 'Choose one of the offered packages.' : GAME_OVER } };
  const { cost } = tier;
  if (!payFavorPoints(player, cost).txn) {
    return { response: { txn: false, message: 'Insufficient favor points.', cost } };
  }
  game.stateOf(player).stock.add(tier.count);
  return {
    response: { txn: true, message: `You bought ${count(tier.count, game.unit)}.` },
    minigame: recordOf(player, game),
  };
}
