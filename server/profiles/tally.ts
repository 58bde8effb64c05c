import { keep } from '../world';
import { type Deeds, whenDone } from '../world/deeds';
import type { Player } from '../world/player';
import { whenVeteran } from '../world/veterans';

/** All that a player has ever done, for figures and achievements. */
export const tally = keep(
  (_player: Player): Deeds => ({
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

whenDone((player, deeds) => {
  const all = tally(player);
  for (const [deed, times] of Object.entries(deeds) as [keyof Deeds, number][]) all[deed] += times;
});

whenVeteran((player) => {
  for (const [index, deed] of Object.keys(tally(player)).entries()) {
    Object.assign(tally(player), { [deed]: 1_234_567 + 1_111 * index });
  }
});
