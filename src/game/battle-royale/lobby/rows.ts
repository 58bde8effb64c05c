import { ZEPLanguage } from '../../plugins';
import { gain } from '../../shell';
import { flagIn, isEmpty, type Numeric, numberIn } from '../../views/server-values';
import type { LobbyData, LobbyLeaderboard, LobbyRewards } from '../answers';
import { entriesByPlace, isNumber, placeVars } from './places';

/** Returns the rows and the name of their last column: kills or, if the first player has none listed, survival time. */
export function leaderboardRows(players: LobbyLeaderboard['players']) {
  const places = entriesByPlace(players).filter(([, entry]) => !isEmpty(entry));
  const [, first] = places[0] ?? [];
  const figure = isNumber(first?.kills) ? 'kills' : aliveTimeOf(first?.time) ? 'time_alive' : undefined;
  const rows = places.map(([place, { name, kills, time }]) => ({
    ...placeVars(place),
    name,
    figure: figure === 'kills' ? String(isNumber(kills) ? kills : '') : figure && aliveTimeOf(time),
  }));
  return { rows, figure } as const;
}

/** Returns the survival time, or an empty text for 0, which means that it wasn't measured. */
const aliveTimeOf = (time: string | undefined): string => (flagIn(time) === false ? '' : (time ?? ''));

/** Rewards for the chosen buy-in. */
export const payoutRows = (payouts: Record<string, Numeric>, ranked: NonNullable<LobbyData['ranked_rewards']>) =>
  entriesByPlace(payouts).map(([place, xp]) => ({
    ...placeVars(place),
    item: ranked[place]?.item ?? false,
    big_xp_icon: place <= 10,
    xp,
  }));

/** Rewards of the last match. */
export const paidOutRows = (rewards: LobbyRewards['rewards']) =>
  entriesByPlace(rewards).map(([place, reward]) => {
    const { ranked_items: item, ranked_fp: points } = reward || {};
    const hasPoints = flagIn(points?.result) && numberIn(points?.quantity) > 0;
    return {
      ...placeVars(place),
      pending: isEmpty(reward),
      item: flagIn(item?.result) && item,
      gains: hasPoints ? [gain('favor', points?.quantity ?? 0, ZEPLanguage.fetch('global.credit_long'))] : [],
    };
  });
