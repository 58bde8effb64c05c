import { adds } from '../answers';
import { now } from '../world/clock';
import { isLocked, LEVELS } from '../world/gates';
import { arenas } from './arena/arena';

export const eventBattlesAtHome = adds({
  'load_home_new/': ({ world, player }) => {
    const { current } = arenas(world);
    return {
      battle_arena: {
        is_active: current.isRunning,
        locked: isLocked(player, 'battle_arena'),
        min_lvl: LEVELS.battle_arena,
        ts: (current.isRunning ? current.ends : current.starts) - now(),
      },
    };
  },
  'get_carousel_data/': () => ({ promo: [{ class_id: 'home_arena_banner', order: 8 }] }),
});
