import { createStore } from '../world';
import { type ActionCounts, onActions } from '../world/actions';
import type { Player } from '../world/player';
import { whenVeteran } from '../world/veterans';

/** Counts everything that a player has ever done, for statistics and achievements. */
export const lifetimeStatsOf = createStore(
  (_player: Player): ActionCounts => ({
    adventures: 0,
    finds: 0,
    stars: 0,
    kills: 0,
    victories: 0,
    energy: 0,
    boosts: 0,
    help: 0,
    worldAttacks: 0,
    bosses: 0,
    raids: 0,
    invites: 0,
    gifts: 0,
    sentBoosts: 0,
    answers: 0,
    matches: 0,
    podiums: 0,
    royaleKills: 0,
    pinatas: 0,
    minigames: 0,
    lotteryPrizes: 0,
  }),
);

onActions((player, actions) => {
  const all = lifetimeStatsOf(player);
  for (const [action, times] of Object.entries(actions) as [keyof ActionCounts, number][]) all[action] += times;
});

whenVeteran((player) => {
  for (const [index, action] of Object.keys(lifetimeStatsOf(player)).entries()) {
    Object.assign(lifetimeStatsOf(player), { [action]: 1_234_567 + 1_111 * index });
  }
});
