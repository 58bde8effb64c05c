import type { HomeAnswer } from '../src/game/application/answers';
import type { SocialIncentive } from '../src/game/shell/home/answers';
import { answers } from './answers';
import { MAX_HIRED } from './social/hiring';
import { createStore } from './world';
import { maxAlliesOf } from './world/allies';
import { armedStrength } from './world/arms';
import { ITEMS, type Item, type ItemId } from './world/items';
import { incomeOf, upkeepOf } from './world/money';
import type { Player } from './world/player';

/** Favor points for the first visit to the game's page on a network. */
const SOCIAL_REWARD = 5;

const NETWORKS = ['instagram', 'facebook', 'youtube', 'twitter'];
/** The networks on which the player has been rewarded. */
const visited = createStore((_player: Player) => new Set<string>());

export const home = answers({
  'load_home_new/': ({ player }) => ({
    stats: stats(player),
    battle_royale_enabled: true,
    social_incentive: socialPages(player),
  }),

  'get_carousel_data/': () => ({}),

  'redeem_social_reward/:network': ({ player }, network) => {
    const isFirst = NETWORKS.includes(network) && !visited(player).has(network);
    visited(player).add(network);
    if (isFirst) player.favorPoints += SOCIAL_REWARD;
    return {
      social_incentive: socialPages(player),
      redeem_result: { result: isFirst, rewards: { fp: SOCIAL_REWARD } },
    };
  },
});

/** Returns the player's statistics. Fights add their own numbers. */
function stats(player: Player): HomeAnswer['stats'] {
  const { items, allies, hired } = player;
  const arms = armedStrength(player);
  const carried = (Object.keys(items) as ItemId[]).map((id) => ({ ...ITEMS[id], count: items[id] ?? 0 }));
  const sum = (value: (item: Item) => number) => carried.reduce((all, item) => all + item.count * value(item), 0);
  return {
    income: incomeOf(player),
    upkeep: upkeepOf(player),
    hired_generals: hired,
    max_hired: MAX_HIRED,
    friend_generals: allies.size,
    max_friend: Math.max(maxAlliesOf(player), allies.size),
    total_attack: player.attack + arms.attack,
    total_defense: player.defence + arms.defence,
    rival_count: 0,
    battle_wins: 0,
    battle_kills: 0,
    inv_weapons: sum(({ kind }) => Number(kind === 'weapon')),
    inv_clan: sum(({ kind }) => Number(kind === 'soldier')),
  };
}

const socialPages = (player: Player): SocialIncentive =>
  Object.fromEntries(
    NETWORKS.map((network) => [network, { redeemed: visited(player).has(network), rewards: { fp: SOCIAL_REWARD } }]),
  );
