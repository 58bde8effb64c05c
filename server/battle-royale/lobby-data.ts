import type { LobbyData } from '../../src/game/battle-royale/answers';
import type { World } from '../world';
import type { Player } from '../world/player';
import { achievementsOf } from './achievements';
import { ENTRY_FEE, lobbyFor, PLACES } from './lobby';
import { experienceFor, rankedItems, STAMINA_OPTIONS } from './rewards';

export function lobbyData(world: World, player: Player): LobbyData {
  const lobby = lobbyFor(world, player);
  const { isFree, joined, starts } = lobby;
  return {
    is_active_lobby: true,
    lobby_id: lobby.id,
    username: player.name,
    joined_lobby: joined.has(player),
    curr_lobby_size: lobby.size,
    max_lobby_size: PLACES,
    descriptions: ['Twelve Sail. One Returns.'],
    lobby_join_purchase_type: isFree ? 'stamina' : 'fp',
    fp_join_cost: isFree ? null : ENTRY_FEE,
    // Matches alternate: two show their rewards in the lobby, the next two show achievements.
    is_main_event: Number((lobby.number - 1) % 4 < 2),
    has_xp_payout: isFree,
    ...(isFree && {
      all_xp_payouts_by_rank: Object.fromEntries(STAMINA_OPTIONS.map((stamina) => [stamina, experienceFor(stamina)])),
      stamina_join_cost: joined.has(player) ? String(joined.get(player)) : null,
      default_stamina_buy_in: '1',
    }),
    ...(!isFree && { ranked_rewards: rankedItems }),
    has_auto_start_time: true,
    game_start_ts: starts ? Math.round(starts / 1000) : false,
    achievement_data: achievementsOf(player),
  };
}
