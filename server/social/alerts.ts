// What others have done for the player, and what waits for an answer.
import type { GameAlert } from '../../src/game/social/alerts/answers';
import { answers } from '../answers';
import { NUMBERS, sentBoosts } from '../refills/boosts';
import { age, now } from '../world/clock';
import type { Player } from '../world/player';
import { earnings } from './circle';
import { waitingGifts } from './gifts';
import { escaped } from './history';
import { invitesOf } from './invites';

const alertOf = (type: GameAlert['type'], { id, name, picture }: Player, at: number): GameAlert => ({
  type,
  u_id: id,
  raw_ts: at,
  ts: age(at),
  name,
  src: picture,
});

/** All that the inner circle owes is one alert. */
function earningsOf(player: Player): GameAlert[] {
  const owed = earnings(player);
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
        msg: `${escaped(from.name)} has a free chair at the fire. Come and sit.`,
      })),
      ...earningsOf(player),
      ...sentBoosts(player).map(({ from, at, kind }) => ({ ...alertOf('boost', from, at), b_id: NUMBERS[kind] })),
      ...waitingGifts(player).map(({ from, at }) => alertOf('gift', from, at)),
    ],
    pending_gifts: waitingGifts(player).length,
  }),
});
