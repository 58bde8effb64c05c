import type { BattlePass } from '../../src/game/shell/home/answers';
import { adds } from '../answers';
import { DAY, now, SEASON, until } from '../world/clock';
import type { Player } from '../world/player';

const SEASON_NAME = 'The Long Night';
/** Experience that a tier takes. */
const TIER = 100;

export const battlePass = adds({
  'load_home_new/': ({ player }) => ({ battle_pass: progress(player) }),
  'get_carousel_data/': () => ({
    promo: [{ class_id: 'battle_pass_banner', order: 20 }],
    battle_pass: { time: until(SEASON), custom: { event_info: SEASON_NAME } },
  }),
});

/** It rewards all experience that the player has ever gathered. */
function progress({ level, experience }: Player): BattlePass {
  const gathered = 5 * level * (level - 1) + experience;
  const curr_tier = Math.floor(gathered / TIER);
  return {
    is_active: true,
    name: 'Battle Pass',
    event_info: SEASON_NAME,
    end_ts: now() + until(SEASON),
    time_remaining: `${Math.ceil(until(SEASON) / DAY)} days`,
    user_progress: {
      curr_tier,
      next_tier: curr_tier + 1,
      curr_xp_to_tier: gathered % TIER,
      total_xp_to_tier: TIER,
      curr_tier_xp_progress_percent: gathered % TIER,
    },
  };
}
