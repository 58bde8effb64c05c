import { extendAnswers } from '../answers';
import { now } from '../world/clock';
import { FEATURE_LEVELS, isLocked } from '../world/gates';
import { arenas } from './arena/arena';
import { canJoin } from './guilds/records';
import { guildWars } from './guilds/war';

export const eventBattlesAtHome = extendAnswers({
  'load_home_new/': ({ world, player }) => {
    const { current } = arenas(world);
    const { current: war } = guildWars(world);
    return {
      battle_arena: {
        is_active: current.isRunning,
        locked: isLocked(player, 'battle_arena'),
        min_lvl: FEATURE_LEVELS.battle_arena,
        ts: (current.isRunning ? current.ends : current.starts) - now(),
      },
      faction: player.guild && {
        war: {
          is_enrolled: war.bandOf(player) !== undefined,
          can_join: canJoin(war, player),
          started: war.isRunning,
          time: war.ends - now(),
          start_time: war.starts - now(),
        },
      },
    };
  },
  'get_carousel_data/': () => ({ promo: [{ class_id: 'home_arena_banner', order: 8 }] }),
});
