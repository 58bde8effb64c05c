import type { Boost, Refilled, UsedBoost } from '../../src/game/cards/refills/answers';
import { answers } from '../answers';
import { keep } from '../world';
import { DAY, every, HOUR, now } from '../world/clock';
import { countDeeds } from '../world/deeds';
import type { Player } from '../world/player';

/** What allies send each other fills a meter. The client knows it by number. */
const NUMBERS: Record<Refilled, number> = { energy: 1, stamina: 2 };
const KINDS = Object.keys(NUMBERS) as Refilled[];
/** More of a kind don't wait. */
const MOST = 5;
/** Between two of a kind. */
const REST = HOUR;

interface SentBoost {
  kind: Refilled;
  from: Player;
  /** Seconds since 1970. */
  at: number;
}

const days = every(DAY);
const satchel = keep(({ allies }: Player) => {
  const waiting: SentBoost[] = [...allies].slice(0, 1).map((from) => ({ kind: 'energy', from, at: now() }));
  return { waiting, used: { energy: 0, stamina: 0 } };
});

/** Those that wait, with what each ally has sent since yesterday. */
function boostsOf(player: Player, kind: Refilled): SentBoost[] {
  for (let day = days(player); day > 0; day--) {
    for (const ally of player.allies) for (const each of KINDS) sendBoost(ally, player, each);
  }
  return waitingOf(player, kind);
}

/** False when there is no room for it. */
export function sendBoost(from: Player, to: Player, kind: Refilled): boolean {
  const hasRoom = waitingOf(to, kind).length < MOST;
  if (hasRoom) satchel(to).waiting.push({ kind, from, at: now() });
  return hasRoom;
}

/** Seconds until the next of its kind works. */
export const restOf = (player: Player, kind: Refilled): number =>
  Math.max(0, satchel(player).used[kind] + REST - now());

/** As the cards and the boosts' own screen know them. */
export const boostRecords = (player: Player, kind: Refilled): Boost[] =>
  boostsOf(player, kind).map(({ from }) => ({ boost_id: NUMBERS[kind], from_user_id: from.id }));

export const boosts = answers({
  'use_boost/:kind/:sender': ({ player }, id, sender) => {
    const kind = KINDS.find((each) => NUMBERS[each] === Number(id));
    return kind ? useBoost(player, kind, Number(sender)) : { txn: false, msg: GONE };
  },
});

const GONE = 'This boost is gone.';

function useBoost(player: Player, kind: Refilled, sender: number): UsedBoost {
  const boost = boostsOf(player, kind).find(({ from }) => from.id === sender);
  if (!boost) return { txn: false, msg: GONE };
  if (restOf(player, kind)) return { txn: false, msg: 'One of a kind an hour. This one will keep.' };
  if (!player[kind].next()) return { txn: false, msg: 'There is nothing to fill. This one will keep.' };
  const { waiting, used } = satchel(player);
  waiting.splice(waiting.indexOf(boost), 1);
  used[kind] = now();
  player[kind].refill();
  countDeeds(player, { boosts: 1 });
  return { txn: true, type: NUMBERS[kind] };
}

const waitingOf = (player: Player, kind: Refilled): SentBoost[] =>
  satchel(player).waiting.filter((boost) => boost.kind === kind);
