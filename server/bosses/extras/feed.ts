import type { BossFeed } from '../../../src/game/bosses/overlays/answers';
import { answers } from '../../answers';
import { age } from '../../world/clock';
import type { Player } from '../../world/player';
import { refusal } from '../../world/refusal';
import { reasonNotToJoin } from '../access';
import { openedBattle } from '../battle-store';
import { addToFeed, type Battle } from '../battles';
import { picturesOf } from '../records';

const MAX_LENGTH = 200;

export const feed = answers({
  // This path names the owner before the boss.
  'do_get_boss_feed/:owner/:boss': ({ world, player }, owner, boss) =>
    readFeed(player, openedBattle(player, world, boss, owner)),
  post_boss_msg_board: ({ world, player, text }) => {
    const battle = openedBattle(player, world, text('boss_id'), text('boss_user_id'));
    const msg = text('msg').trim();
    if (!battle || reasonNotToJoin(battle, player)) return refusal('Only players in this battle can post here.');
    if (!msg) return refusal('Write a message first.');
    if (msg.length > MAX_LENGTH) return refusal(`Your message can have up to ${MAX_LENGTH} characters.`);
    addToFeed(battle, player, msg);
    return { txn: true, src: player.picture };
  },
});

function readFeed(player: Player, battle?: Battle): BossFeed {
  if (!battle || (battle.party && reasonNotToJoin(battle, player))) return { txn: false };
  return {
    txn: true,
    feed: battle.feed.map(({ from, text, at }) => ({ u_id: from.id, alias: from.name, msg: text, ts: age(at) })),
    // Players can write without having fought.
    imgs: picturesOf(battle.feed.map(({ from }) => from)),
    user_ids: [...battle.fighters.keys()].map(({ id }) => id),
  };
}
