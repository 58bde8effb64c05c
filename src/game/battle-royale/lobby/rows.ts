import { ZEPLanguage } from '../../plugins';
import { gain } from '../../shell';
import { flagIn, isEmpty, type Numeric, numberIn } from '../../views/server-values';
import type { LobbyData, LobbyLeaderboard, LobbyRewards } from '../answers';
import { byPlace, isNumber, placeVars } from './places';

/** Kills count; where there are none, the time that each has lived. */
export function leaderboardRows(players: LobbyLeaderboard['players']) {
  const places = byPlace(players).filter(([, entry]) => !isEmpty(entry));
  const [, first] = places[0] ?? [];
  const figure = isNumber(first?.kills) ? 'kills' : lived(first?.time) ? 'time_alive' : undefined;
  const rows = places.map(([place, { name, kills, time }]) => ({
    ...placeVars(place),
    name,
    figure: figure === 'kills' ? String(isNumber(kills) ? kills : '') : figure && lived(time),
  }));
  return { rows, figure } as const;
}

/** 0 is a time that nobody has taken. */
const lived = (time: string | undefined): string => (flagIn(time) === false ? '' : (time ?? ''));

/** What the chosen buy-in pays. */
export const payoutRows = (payouts: Record<string, Numeric>, ranked: NonNullable<LobbyData['ranked_rewards']>) =>
  byPlace(payouts).map(([place, xp]) => ({
    ...placeVars(place),
    item: ranked[place]?.item ?? false,
    big_xp_icon: place <= 10,
    xp,
  }));

/** What the last match has paid. */
export const paidOutRows = (rewards: LobbyRewards['rewards']) =>
  byPlace(rewards).map(([place, reward]) => {
    const { ranked_items: item, ranked_fp: points } = reward || {};
    const hasPoints = flagIn(points?.result) && numberIn(points?.quantity) > 0;
    return {
      ...placeVars(place),
      pending: isEmpty(reward),
      item: flagIn(item?.result) && item,
      gains: hasPoints ? [gain('favor', points?.quantity ?? 0, ZEPLanguage.fetch('global.credit_long'))] : [],
    };
  });
