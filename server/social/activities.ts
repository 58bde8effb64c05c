import type { Activity } from '../../src/game/goals/answers';
import { extendAnswers } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { onActions } from '../world/actions';
import { createPeriodStore, DAY, today } from '../world/clock';
import { isLocked } from '../world/gates';
import type { Player } from '../world/player';
import { referralsOf } from './codes';

const todaysActions = createPeriodStore(DAY, (_player: Player) => ({ boosts: 0, invites: 0 }));
onActions((player, { sentBoosts = 0, invites = 0 }) => {
  todaysActions(player).boosts += sentBoosts;
  todaysActions(player).invites += invites;
});

const hasReferredToday = (player: Player): boolean =>
  referralsOf(player).some(({ since }) => Math.floor(since / DAY) === today());

/** Adds today's activities with friends to the screen of goals. */
export const activities = extendAnswers({
  'get_goals_data/': ({ player }) => ({
    daily_activities: [...(isLocked(player, 'boosts') ? [] : [boostActivity(player)]), ...clanActivities(player)],
  }),
});

const boostActivity = (player: Player): Activity => ({
  class_id: 'daily_boosts_banner',
  order: 2,
  image: `${PICTURES}banners/moss_standing_potion.png`,
  title: 'Boosts',
  desc: 'Send a friend a boost.',
  boosts: true,
  active: !todaysActions(player).boosts,
});

const clanActivities = (player: Player): Activity[] =>
  isLocked(player, 'mob')
    ? []
    : [
        {
          class_id: 'daily_recruit_banner',
          order: 3,
          image: `${PICTURES}banners/gold_viking_longhouse.png`,
          title: 'Grow Your Clan',
          desc: 'Invite a player to your clan.',
          recruit: true,
          active: !todaysActions(player).invites,
        },
        {
          class_id: 'daily_referral_banner',
          order: 4,
          image: `${PICTURES}banners/frost_drakkar.png`,
          title: 'Bring a New Player',
          desc: 'You both get rewards.',
          referral: true,
          active: !hasReferredToday(player),
        },
      ];
