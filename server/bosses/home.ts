import type { Activity } from '../../src/game/goals/answers';
import { extendAnswers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import type { World } from '../world';
import { now, secondsLeftIn, thisWeek, WEEK } from '../world/clock';
import { isLocked } from '../world/gates';
import type { Player } from '../world/player';
import { worldBattle } from './battle-store';
import { countActive } from './lists';
import { isRaiding } from './raids/list';

/** The raid boss changes every week. */
const raid = () => ({ raid_id: thisWeek(), time: secondsLeftIn(WEEK) });

export const bossesAtHome = extendAnswers({
  'load_home_new/': ({ world, player }) => ({
    bosses_badge: String(countActive(player, world)),
    // The button leads to the raids, so only players who are in one see it.
    raid_active: isRaiding(player, world),
  }),
  'get_goals_data/': ({ world, player }) => ({
    daily_activities: isLocked(player, 'boss') ? [] : [worldBoss(world, player)],
  }),
  'get_carousel_data/': () => ({
    promo: [{ class_id: `home_raid_banner_${raid().raid_id}`, order: 5 }],
    raid: raid(),
  }),
});

function worldBoss(world: World, player: Player): Activity {
  const battle = worldBattle(world);
  return {
    class_id: 'daily_worldboss_banner',
    order: 1,
    image: `${PICTURES}banners/${battle.boss.picture}.png`,
    title: 'World Boss',
    worldboss: true,
    name: battle.boss.name,
    time_left_lang: 'leaves in',
    time: battle.ends - now(),
    active: !battle.fighters.has(player),
  };
}
