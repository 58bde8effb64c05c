// What both wars tell in the same way.
import type { Ranked, WarMessage } from '../../src/game/event-battles/answers';
import type { Message, Side } from './side';

/** `saved` are those whom the reader has marked. */
export const messageOf = ({ other, isOwn, won, isLast, at }: Message, saved?: ReadonlySet<Side>): WarMessage => ({
  feed_ts: at,
  result_id: (won ? 1 : 3) + Number(isLast),
  did_initiate: Number(isOwn),
  attacker_eu_id: other.id,
  attacker_alias: other.alias,
  attacker_img: other.picture,
  is_saved: saved?.has(other),
});

/** The best come first. */
export const rowsOf = (sides: Side[]): Ranked[] =>
  sides.map(({ id, alias, points }, index) => ({ eu_id: id, alias, rank: index + 1, war_points: points }));

/** For the picture of a fight. */
export const bothOf = (own: Side, other: Side) => ({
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
