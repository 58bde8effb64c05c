import type { Notifications } from '../../src/game/application/answers';
import { sentBoosts } from '../refills/boosts';
import type { Player } from '../world/player';
import { earnings } from './circle';
import { invitesOf } from './invites';

/** What waits for the player, as the alerts list it. Gifts have a count of their own there. */
export function countsOf(player: Player): Notifications {
  const invite_count = invitesOf(player).size;
  const earn_count = Math.min(1, earnings(player).length);
  const boost_count = sentBoosts(player).length;
  return { alliance_count: invite_count + earn_count + boost_count, invite_count, earn_count, boost_count };
}
