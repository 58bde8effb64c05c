import { extendAnswers, type Route } from '../answers';
import { addToRecord } from '../world/player';
import { markOnline } from '../world/presence';
import { activities } from './activities';
import { alerts } from './alerts';
import { boosts } from './boosts';
import { circles } from './circle';
import { clans } from './clan';
import { codes } from './codes';
import { alertCountsOf, newsCounts, newsCountsOf } from './counts';
import { feed } from './feed';
import { gifts } from './gifts';
import { hiring } from './hiring';
import { history } from './history';
import { invites } from './invites';
import { posts } from './posts';

addToRecord((player) => ({ notifications: alertCountsOf(player) }));

/** Adds the player's current counts of alerts and news to a route's responses. */
const withCounts = (route: Route): Route => ({
  ...route,
  answer(request, ...ids) {
    const { world, player } = request;
    return {
      ...route.answer(request, ...ids),
      notifications: { ...alertCountsOf(player), ...newsCountsOf(world, player) },
    };
  },
});

const polls = extendAnswers({
  'get_polled_data/': ({ player }) => {
    markOnline(player);
    return {};
  },
});

export const social = [
  activities,
  alerts,
  boosts,
  circles,
  clans,
  codes,
  gifts,
  feed,
  history,
  hiring,
  invites,
  polls,
  posts,
  newsCounts,
]
  .flat()
  .map(withCounts);
