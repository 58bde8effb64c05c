import type { BossFeed } from '../../../src/game/bosses/overlays/answers';
import { answers } from '../../answers';
import { age } from '../../world/clock';
import type { Player } from '../../world/player';
import { refusal } from '../../world/refusal';
import { strangerTo } from '../access';
import { type Battle, write } from '../battles';
import { battleSeen } from '../field';
import { picturesOf } from '../records';

const LENGTH = 200;

/** The paths name the owner first. */
export const feed = answers({
  'do_get_boss_feed/:owner/:boss': ({ world, player }, owner, boss) =>
    readFeed(player, battleSeen(player, world, boss, owner)),
  post_boss_msg_board: ({ world, player, text }) => {
    const battle = battleSeen(player, world, text('boss_id'), text('boss_user_id'));
    const msg = text('msg').trim();
    if (!battle || strangerTo(battle, player)) return refusal('Nobody there knows you.');
    if (!msg) return refusal('They can hear you breathe, but not what you say.');
    if (msg.length > LENGTH) return refusal(`Nobody reads more than ${LENGTH} letters.`);
    write(battle, player, msg);
    return { txn: true, src: player.picture };
  },
});

function readFeed(player: Player, battle?: Battle): BossFeed {
  if (!battle || (battle.party && strangerTo(battle, player))) return { txn: false };
  return {
    txn: true,
    feed: battle.feed.map(({ from, text, at }) => ({ u_id: from.id, alias: from.name, msg: text, ts: age(at) })),
    // Who writes need not have fought.
    imgs: picturesOf(battle.feed.map(({ from }) => from)),
    user_ids: [...battle.fighters.keys()].map(({ id }) => id),
  };
}
