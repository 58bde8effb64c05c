// The player's alerts: invitations, earnings, boosts and gifts.
import type { GameAlert } from '../../src/game/social/alerts/answers';
import { answers } from '../answers';
import { NUMBERS, sentBoosts } from '../refills/boosts';
import { age, now } from '../world/clock';
import { escapeHtml } from '../world/escape-html';
import type { Player } from '../world/player';
import { earningsOf } from './circle';
import { waitingGifts } from './gifts';
import { invitesOf } from './invites';

const alertOf = (type: GameAlert['type'], { id, name, picture }: Player, at: number): GameAlert => ({
  type,
  u_id: id,
  raw_ts: at,
  ts: age(at),
  name,
  src: picture,
});

/** Returns a single alert for the earnings from the whole Inner Circle, or none if there is nothing to collect. */
function earningsAlert(player: Player): GameAlert[] {
  const owed = earningsOf(player);
  if (!owed.length) return [];
  return [
    {
      type: 'earnings',
      u_id: player.id,
      raw_ts: now(),
      ts: age(now()),
      val: owed.reduce((sum, [, coins]) => sum + coins, 0),
      count: owed.length,
      top_earn: owed.map(([{ id, name, picture }, val]) => ({ uid: id, val, name, src: picture })),
    },
  ];
}

export const alerts = answers({
  'load_new_alerts/': ({ player }) => ({
    alerts: [
      ...[...invitesOf(player)].map(([from, at]) => ({
        ...alertOf('invite', from, at),
        msg: `${escapeHtml(from.name)} invites you to join their clan.`,
      })),
      ...earningsAlert(player),
      ...sentBoosts(player).map(({ from, at, kind }) => ({ ...alertOf('boost', from, at), b_id: NUMBERS[kind] })),
      ...waitingGifts(player).map(({ from, at }) => alertOf('gift', from, at)),
    ],
    pending_gifts: waitingGifts(player).length,
  }),
});
