import type { Feature } from '../../src/game/config/locked-features';
import type { Player } from './player';

/** From which level on each feature is open. */
export const LEVELS: Record<Feature, number> = {
  inventory: 2,
  mob: 3,
  news: 3,
  alert: 4,
  chat: 4,
  shop: 5,
  // Its chests lie in the shop.
  quests: 5,
  boss: 5,
  battle_arena: 5,
  messages: 6,
  faction: 6,
  gamer_points: 7,
  hitlist: 8,
  rivals: 8,
  gifts: 9,
  boosts: 9,
  challenges: 10,
  lottery: 11,
  bank: 12,
  discord: 12,
  battle_royale: 14,
};

/** Lets the player come by the game's features level by level. */
export function lockFeatures(player: Player): void {
  const has_seen_feature_unlocked = {};
  Object.defineProperty(player.more, 'gated_features', {
    enumerable: true,
    get: () => {
      const locked_features = Object.entries(LEVELS).flatMap(([feature, level]) =>
        player.level < level ? [feature] : [],
      );
      const tier = Object.keys(LEVELS).length - locked_features.length;
      return { tier, locked_features, feature_unlock_lvls: LEVELS, has_seen_feature_unlocked };
    },
  });
}

export function isLocked({ more: { gated_features } }: Player, feature: Feature): boolean {
  return gated_features ? gated_features.locked_features.includes(feature) : false;
}
