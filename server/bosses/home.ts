import { adds } from '../answers';
import { now, until, WEEK } from '../world/clock';
import { activeCount } from './lists';
import { isRaiding } from './raids/list';

/** A raid boss comes each week. */
const raid = () => ({ raid_id: Math.floor(now() / WEEK), time: until(WEEK) });

export const bossesAtHome = adds({
  'load_home_new/': ({ world, player }) => {
    const counts = Object.values(activeCount(player, world)).map(({ count }) => Number(count));
    return {
      bosses_badge: String(counts.reduce((sum, count) => sum + count, 0)),
      // It leads to the raids, so it is for those who are in one.
      raid_active: isRaiding(player, world),
    };
  },
  'get_carousel_data/': () => ({
    promo: [{ class_id: `home_raid_banner_${raid().raid_id}`, order: 5 }],
    raid: raid(),
  }),
});
