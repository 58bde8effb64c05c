import type { Notifications } from '../../src/game/application/answers';
import { answers } from '../answers';
import { sentBoosts } from '../refills/boosts';
import { keep, type World } from '../world';
import { now } from '../world/clock';
import { historyOf } from '../world/history';
import type { Player } from '../world/player';
import { earnings } from './circle';
import { feedOf } from './feed';
import { invitesOf } from './invites';
import { countPosts } from './posts';

/** What waits for the player, as the alerts list it. Gifts have a count of their own there. */
export function countsOf(player: Player): Notifications {
  const invite_count = invitesOf(player).size;
  const earn_count = Math.min(1, earnings(player).length);
  const boost_count = sentBoosts(player).length;
  return { alliance_count: invite_count + earn_count + boost_count, invite_count, earn_count, boost_count };
}

/** When the player last looked at each of them. */
const looks = keep((_player: Player) => ({ feed: now(), history: now(), updates: now() }));

/** What is new since then. */
export function countNews(world: World, player: Player): Notifications {
  const { feed, history, updates } = looks(player);
  return {
    feed_count: feedOf(world, player).filter(({ ts }) => ts > feed).length,
    history_count: historyOf(player).filter(({ at }) => at > history).length,
    updates_count: countPosts(world, updates),
  };
}

export const reading = answers({
  clear_news_count: ({ player, text }) => {
    const seen = looks(player);
    const key = text('key');
    if (key in seen) seen[key as keyof typeof seen] = now();
    return {};
  },
});
