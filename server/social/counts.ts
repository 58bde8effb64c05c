import type { Notifications } from '../../src/game/application/answers';
import { answers } from '../answers';
import { sentBoosts } from '../refills/boosts';
import { createStore, type World } from '../world';
import { now } from '../world/clock';
import { historyOf } from '../world/history';
import type { Player } from '../world/player';
import { earningsOf } from './circle';
import { feedOf } from './feed';
import { invitesOf } from './invites';
import { countUnreadPosts } from './posts';

/** Counts the player's open alerts, without gifts: the client gets their number with the list of alerts. */
export function alertCountsOf(player: Player): Notifications {
  const invite_count = invitesOf(player).size;
  const earn_count = Math.min(1, earningsOf(player).length);
  const boost_count = sentBoosts(player).length;
  return { alliance_count: invite_count + earn_count + boost_count, invite_count, earn_count, boost_count };
}

/** When the player last looked at each kind of news, in seconds since 1970. */
const lastLooks = createStore((_player: Player) => ({ feed: now(), history: now(), updates: now() }));

/** Counts the news since the player's last look. */
export function newsCountsOf(world: World, player: Player): Notifications {
  const { feed, history, updates } = lastLooks(player);
  return {
    feed_count: feedOf(world, player).filter(({ ts }) => ts > feed).length,
    history_count: historyOf(player).filter(({ at }) => at > history).length,
    updates_count: countUnreadPosts(world, updates),
  };
}

export const newsCounts = answers({
  clear_news_count: ({ player, text }) => {
    const seen = lastLooks(player);
    const key = text('key');
    if (key in seen) seen[key as keyof typeof seen] = now();
    return {};
  },
});
