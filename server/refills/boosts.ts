import type { Boost, RefillKind, UsedBoost } from '../../src/game/cards/refills/answers';
import { answers } from '../answers';
import { createStore } from '../world';
import { countActions } from '../world/actions';
import { DAY, HOUR, now, periodCounter } from '../world/clock';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { whenVeteran } from '../world/veterans';
import { acceptBerserkerBoost } from './berserkers';

/** Boosts that allies send each other refill a meter. These are the client's numbers for each kind. */
export const NUMBERS: Record<RefillKind, number> = { energy: 1, stamina: 2 };
const KINDS = Object.keys(NUMBERS) as RefillKind[];
export const kindOf = (number: string): RefillKind | undefined =>
  KINDS.find((kind) => String(NUMBERS[kind]) === number);
/** Number of boosts of each kind that a player can keep. */
export const MAX_PER_KIND = 5;
/** Seconds until the player can use another boost of the same kind. */
const COOLDOWN = HOUR;

interface SentBoost {
  kind: RefillKind;
  from: Player;
  /** Seconds since 1970. */
  at: number;
}

const days = periodCounter(DAY);
const boostsOf = createStore(({ allies }: Player) => {
  const kept: SentBoost[] = [...allies].slice(0, 1).map((from) => ({ kind: 'energy', from, at: now() }));
  return { kept, sent: [] as SentBoost[], used: { energy: 0, stamina: 0 } };
});

/** Returns the boosts that the player hasn't accepted yet. Neighbours of the Inner Circle send new ones each day. */
export function sentBoosts(player: Player): SentBoost[] {
  if (days(player)) {
    const neighbours = [...player.circle.keys()].filter(({ isNeighbour }) => isNeighbour);
    for (const ally of neighbours) for (const kind of KINDS) sendBoost(ally, player, kind);
  }
  return boostsOf(player).sent;
}

/** Sends a boost. Returns false if the last one of this kind hasn't been accepted yet. */
export function sendBoost(from: Player, to: Player, kind: RefillKind): boolean {
  const { sent } = boostsOf(to);
  const isFirst = !sent.some((boost) => boost.from === from && boost.kind === kind);
  if (isFirst) sent.push({ kind, from, at: now() });
  return isFirst;
}

/** Accepts a boost and keeps it for later. Returns the reason if that isn't possible. */
export function takeBoost(player: Player, boost: SentBoost | undefined): string | undefined {
  const { kept, sent } = boostsOf(player);
  if (!boost || !sent.includes(boost)) return UNAVAILABLE;
  if (keptBoosts(player, boost.kind).length >= MAX_PER_KIND)
    return `You can keep up to ${MAX_PER_KIND} of these. Use one first.`;
  sent.splice(sent.indexOf(boost), 1);
  kept.push(boost);
  return undefined;
}

export const keptBoosts = (player: Player, kind: RefillKind): SentBoost[] =>
  boostsOf(player).kept.filter((boost) => boost.kind === kind);

/** Returns the seconds until the player can use another boost of this kind. */
export const secondsToNext = (player: Player, kind: RefillKind): number =>
  Math.max(0, boostsOf(player).used[kind] + COOLDOWN - now());

/** Returns the player's boosts for the refill cards and the screen of boosts. */
export const boostRecords = (player: Player, kind: RefillKind): Boost[] =>
  keptBoosts(player, kind).map(({ from }) => ({ boost_id: NUMBERS[kind], from_user_id: from.id }));

export const boosts = answers({
  'use_boost/attack/:sender': ({ player }, sender) => {
    const reason = acceptBerserkerBoost(player, Number(sender));
    const msg = reason ?? 'You feel stronger!';
    return { txn: !reason, msg, result: !reason, value: msg };
  },
  'use_boost/:kind/:sender': ({ player }, id, sender) => {
    const kind = kindOf(id);
    return kind ? useBoost(player, kind, Number(sender)) : refusal(UNAVAILABLE);
  },
});

const UNAVAILABLE = 'This boost is no longer available.';

function useBoost(player: Player, kind: RefillKind, sender: number): UsedBoost {
  const boost = keptBoosts(player, kind).find(({ from }) => from.id === sender);
  if (!boost) return refusal(UNAVAILABLE);
  if (secondsToNext(player, kind)) return refusal('You can use one of these an hour. Keep this one for later.');
  if (!player[kind].secondsToNext()) return refusal("You don't need this boost yet. Keep it for later.");
  const { kept, used } = boostsOf(player);
  kept.splice(kept.indexOf(boost), 1);
  used[kind] = now();
  player[kind].refill();
  countActions(player, { boosts: 1 });
  return { txn: true, type: NUMBERS[kind] };
}

whenVeteran((player, { allies }) => {
  for (const ally of allies.slice(0, 5)) for (const kind of KINDS) sendBoost(ally, player, kind);
});
