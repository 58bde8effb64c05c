import { extendAnswers } from '../answers';
import { HOUR, secondsLeftIn } from '../world/clock';
import { cameLately, feudsOf } from './feuds';
import { fightStatsOf } from './rules';

/** The first two hours of every six. */
const blitz = () => ({ is_active: secondsLeftIn(6 * HOUR) > 4 * HOUR, time: secondsLeftIn(6 * HOUR) - 4 * HOUR });

export const fightsAtHome = extendAnswers({
  'load_home_new/': ({ player }) => ({
    blitz: { is_active: blitz().is_active, time_left: blitz().time },
    stats: {
      battle_wins: fightStatsOf(player).wins,
      battle_kills: fightStatsOf(player).kills,
      rival_count: feudsOf(player, cameLately).length,
    },
  }),
  'get_carousel_data/': () => ({
    promo: blitz().is_active ? [{ class_id: 'home_bounty_blitz_banner', order: 12 }] : [],
    blitz: blitz(),
  }),
});
