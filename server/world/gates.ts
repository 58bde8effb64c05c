import type { Feature } from '../../src/game/config/locked-features';
import type { Player } from './player';

/** Player level that unlocks each feature. */
export const FEATURE_LEVELS: Record<Feature, number> = {
  inventory: 2,
  mob: 3,
  news: 3,
  alert: 4,
  chat: 4,
  shop: 5,
  // Not before the shop, where players open the chests that they get for quests.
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

/** Locks the game's features for this player until they reach the level of each. */
export function lockFeatures(player: Player): void {
  const has_seen_feature_unlocked = {};
  Object.defineProperty(player.extraFields, 'gated_features', {
    enumerable: true,
    get: () => {
      const locked_features = Object.entries(FEATURE_LEVELS).flatMap(([feature, level]) =>
        player.level < level ? [feature] : [],
      );
      const tier = Object.keys(FEATURE_LEVELS).length - locked_features.length;
      return { tier, locked_features, feature_unlock_lvls: FEATURE_LEVELS, has_seen_feature_unlocked };
    },
  });
}

export function isLocked({ extraFields: { gated_features } }: Player, feature: Feature): boolean {
  return gated_features ? gated_features.locked_features.includes(feature) : false;
}
