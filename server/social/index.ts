import { adds, type Route } from '../answers';
import { addToRecord } from '../world/player';
import { seeNow } from '../world/presence';
import { activities } from './activities';
import { alerts } from './alerts';
import { boosts } from './boosts';
import { circles } from './circle';
import { clans } from './clan';
import { codes } from './codes';
import { countNews, countsOf, reading } from './counts';
import { feed } from './feed';
import { gifts } from './gifts';
import { hiring } from './hiring';
import { history } from './history';
import { invites } from './invites';
import { posts } from './posts';

addToRecord((player) => ({ notifications: countsOf(player) }));

/** Every answer says what waits for the player after it. */
const counted = (route: Route): Route => ({
  ...route,
  answer(request, ...ids) {
    const { world, player } = request;
    return {
      ...route.answer(request, ...ids),
      notifications: { ...countsOf(player), ...countNews(world, player) },
    };
  },
});

const polls = adds({
  'get_polled_data/': ({ player }) => {
    seeNow(player);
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
  reading,
]
  .flat()
  .map(counted);
