import type { Activity } from '../../src/game/goals/answers';
import { adds } from '../answers';
import { PICTURES } from '../hosts/addresses';
import { DAY, keepFor, today } from '../world/clock';
import { whenDone } from '../world/deeds';
import { isLocked } from '../world/gates';
import type { Player } from '../world/player';
import { brought } from './codes';

const done = keepFor(DAY, (_player: Player) => ({ boosts: 0, invites: 0 }));
whenDone((player, { sentBoosts = 0, invites = 0 }) => {
  done(player).boosts += sentBoosts;
  done(player).invites += invites;
});

const hasBrought = (player: Player): boolean =>
  brought(player).some(({ since }) => Math.floor(since / DAY) === today());

/** What friends are good for today. */
export const activities = adds({
  'get_goals_data/': ({ player }) => ({
    daily_activities: [...(isLocked(player, 'boosts') ? [] : [boosts(player)]), ...clan(player)],
  }),
});

const boosts = (player: Player): Activity => ({
  class_id: 'daily_boosts_banner',
  order: 2,
  image: `${PICTURES}banners/moss_standing_potion.png`,
  title: 'Boosts',
  desc: 'Send a friend something strong.',
  boosts: true,
  active: !done(player).boosts,
});

const clan = (player: Player): Activity[] =>
  isLocked(player, 'mob')
    ? []
    : [
        {
          class_id: 'daily_recruit_banner',
          order: 3,
          image: `${PICTURES}banners/gold_viking_longhouse.png`,
          title: 'Grow Your Clan',
          desc: 'There is room at the fire.',
          recruit: true,
          active: !done(player).invites,
        },
        {
          class_id: 'daily_referral_banner',
          order: 4,
          image: `${PICTURES}banners/frost_drakkar.png`,
          title: 'Bring Somebody New',
          desc: 'Both of you find something in the chest.',
          referral: true,
          active: !hasBrought(player),
        },
      ];
