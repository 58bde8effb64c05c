// Parts of answers that arena and guild war share.
import type { Ranked, WarMessage } from '../../src/game/event-battles/answers';
import type { Message, Side } from './side';

/** Returns an entry of the feed. `saved` holds the reader's saved opponents. */
export const messageOf = ({ other, isOwn, won, isKnockout, at }: Message, saved?: ReadonlySet<Side>): WarMessage => ({
  feed_ts: at,
  result_id: (won ? 1 : 3) + Number(isKnockout),
  did_initiate: Number(isOwn),
  attacker_eu_id: other.id,
  attacker_alias: other.alias,
  attacker_img: other.picture,
  is_saved: saved?.has(other),
});

/** Returns the rows of a ranking that is already sorted. */
export const rankingRows = (sides: Side[]): Ranked[] =>
  sides.map(({ id, alias, points }, index) => ({ eu_id: id, alias, rank: index + 1, war_points: points }));

/** Returns both sides of a fight for its result screen. */
export const fightRecord = (own: Side, other: Side) => ({
  our_img: own.picture,
  our_alias: own.alias,
  our_hp: own.health,
  our_max_hp: own.maxHealth,
  our_alive: !own.isDown,
  their_img: other.picture,
  their_alias: other.alias,
  their_hp: other.health,
  their_max_hp: other.maxHealth,
});
