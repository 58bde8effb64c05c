import { extendAnswers } from '../answers';
import { HOUR, secondsLeftIn } from '../world/clock';
import { attackedToday, feudsOf } from './feuds';
import { fightStatsOf } from './rules';

/** The bounty blitz runs for the first two of every six hours. */
const bountyBlitz = () => ({ is_active: secondsLeftIn(6 * HOUR) > 4 * HOUR, time: secondsLeftIn(6 * HOUR) - 4 * HOUR });

export const fightsAtHome = extendAnswers({
  'load_home_new/': ({ player }) => ({
    blitz: { is_active: bountyBlitz().is_active, time_left: bountyBlitz().time },
    stats: {
      battle_wins: fightStatsOf(player).wins,
      battle_kills: fightStatsOf(player).kills,
      rival_count: feudsOf(player, attackedToday).length,
    },
  }),
  'get_carousel_data/': () => ({
    promo: bountyBlitz().is_active ? [{ class_id: 'home_bounty_blitz_banner', order: 12 }] : [],
    blitz: bountyBlitz(),
  }),
});
