import { adds } from '../answers';
import { thisWeek, until, WEEK } from '../world/clock';
import { countActive } from './lists';
import { isRaiding } from './raids/list';

/** A raid boss comes each week. */
const raid = () => ({ raid_id: thisWeek(), time: until(WEEK) });

export const bossesAtHome = adds({
  'load_home_new/': ({ world, player }) => ({
    bosses_badge: String(countActive(player, world)),
    // It leads to the raids, so it is for those who are in one.
    raid_active: isRaiding(player, world),
  }),
  'get_carousel_data/': () => ({
    promo: [{ class_id: `home_raid_banner_${raid().raid_id}`, order: 5 }],
    raid: raid(),
  }),
});
