import { adds } from '../answers';
import { now, until, WEEK } from '../world/clock';

/** A raid boss comes each week. */
const raid = () => ({ raid_id: Math.floor(now() / WEEK), time: until(WEEK) });

export const bossesAtHome = adds({
  'load_home_new/': () => ({ bosses_badge: '1', raid_active: true }),
  'get_carousel_data/': () => ({
    promo: [{ class_id: `home_raid_banner_${raid().raid_id}`, order: 5 }],
    raid: raid(),
  }),
});
