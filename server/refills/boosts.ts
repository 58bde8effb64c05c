import type { Boost, RefillKind, UsedBoost } from '../../src/game/cards/refills/answers';
import { answers } from '../answers';
import { createStore } from '../world';
import { countActions } from '../world/actions';
import { DAY, HOUR, now, periodCounter } from '../world/clock';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { whenVeteran } from '../world/veterans';
import { goBerserk } from './berserkers';

/** What allies send each other fills a meter. The client knows it by number. */
export const NUMBERS: Record<RefillKind, number> = { energy: 1, stamina: 2 };
const KINDS = Object.keys(NUMBERS) as RefillKind[];
export const kindOf = (number: string): RefillKind | undefined =>
  KINDS.find((kind) => String(NUMBERS[kind]) === number);
/** A player keeps no more of a kind. */
export const MAX_PER_KIND = 5;
/** Between two of a kind. */
const REST = HOUR;

interface SentBoost {
  kind: RefillKind;
  from: Player;
  /** Seconds since 1970. */
  at: number;
}

const days = periodCounter(DAY);
const satchel = createStore(({ allies }: Player) => {
  const kept: SentBoost[] = [...allies].slice(0, 1).map((from) => ({ kind: 'energy', from, at: now() }));
  return { kept, sent: [] as SentBoost[], used: { energy: 0, stamina: 0 } };
});

/** Those that wait for the player to take them, with what neighbours of the inner circle have sent since yesterday. */
export function sentBoosts(player: Player): SentBoost[] {
  if (days(player)) {
    const neighbours = [...player.circle.keys()].filter(({ isNeighbour }) => isNeighbour);
    for (const ally of neighbours) for (const kind of KINDS) sendBoost(ally, player, kind);
  }
  return satchel(player).sent;
}

/** False while the last one of its kind still waits. */
export function sendBoost(from: Player, to: Player, kind: RefillKind): boolean {
  const { sent } = satchel(to);
  const isFirst = !sent.some((boost) => boost.from === from && boost.kind === kind);
  if (isFirst) sent.push({ kind, from, at: now() });
  return isFirst;
}

/** Puts one that was sent to those that the player keeps, or says why not. Then it waits on. */
export function takeBoost(player: Player, boost: SentBoost | undefined): string | undefined {
  const { kept, sent } = satchel(player);
  if (!boost || !sent.includes(boost)) return GONE;
  if (keptBoosts(player, boost.kind).length >= MAX_PER_KIND)
    return `You keep ${MAX_PER_KIND} of these already. This one will wait.`;
  sent.splice(sent.indexOf(boost), 1);
  kept.push(boost);
  return undefined;
}

export const keptBoosts = (player: Player, kind: RefillKind): SentBoost[] =>
  satchel(player).kept.filter((boost) => boost.kind === kind);

/** Seconds until the next of its kind works. */
export const secondsToNext = (player: Player, kind: RefillKind): number =>
  Math.max(0, satchel(player).used[kind] + REST - now());

/** As the cards and the boosts' own screen know them. */
export const boostRecords = (player: Player, kind: RefillKind): Boost[] =>
  keptBoosts(player, kind).map(({ from }) => ({ boost_id: NUMBERS[kind], from_user_id: from.id }));

export const boosts = answers({
  'use_boost/attack/:sender': ({ player }, sender) => {
    const reason = goBerserk(player, Number(sender));
    const msg = reason ?? 'You feel taller.';
    return { txn: !reason, msg, result: !reason, value: msg };
  },
  'use_boost/:kind/:sender': ({ player }, id, sender) => {
    const kind = kindOf(id);
    return kind ? useBoost(player, kind, Number(sender)) : refusal(GONE);
  },
});

const GONE = 'This boost is gone.';

function useBoost(player: Player, kind: RefillKind, sender: number): UsedBoost {
  const boost = keptBoosts(player, kind).find(({ from }) => from.id === sender);
  if (!boost) return refusal(GONE);
  if (secondsToNext(player, kind)) return refusal('One of a kind an hour. This one will keep.');
  if (!player[kind].secondsToNext()) return refusal('There is nothing to fill. This one will keep.');
  const { kept, used } = satchel(player);
  kept.splice(kept.indexOf(boost), 1);
  used[kind] = now();
  player[kind].refill();
  countActions(player, { boosts: 1 });
  return { txn: true, type: NUMBERS[kind] };
}

whenVeteran((player, { allies }) => {
  for (const ally of allies.slice(0, 5)) for (const kind of KINDS) sendBoost(ally, player, kind);
});
