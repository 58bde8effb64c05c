import { listOf, type Numeric } from '../../../views/server-values';
import type { FactionRaidReward, FactionRaids } from './answers';

/** Rank and rewards of a guild, for the cards. */
export interface Placement {
  rank?: Numeric;
  bracket_id?: Numeric;
  kills?: Numeric;
  reward_data: FactionRaidReward[];
  achievement_data?: { name: string; title?: string; image: string; fp?: Numeric; sp?: Numeric };
}

export function placementOf({ user_data, faction_raid_progress }: FactionRaids): Placement {
  const { reward_data, rank } = user_data ?? {};
  const { rewards, achievement } = reward_data?.reward_info ?? {};
  return {
    kills: faction_raid_progress?.kills,
    rank: reward_data && rank,
    bracket_id: reward_data?.bracket_id,
    reward_data: listOf(rewards),
    achievement_data: achievement && { ...achievement, image: achievement.image_url },
  };
}
