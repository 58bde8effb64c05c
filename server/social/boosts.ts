// Boosts that players send to their Inner Circle. What a boost does is in server/refills.
import type { RefillKind } from '../../src/game/cards/refills/answers';
import type { BoostsAnswer, ReceivedBoost } from '../../src/game/social/boosts/answers';
import { answers, type Field } from '../answers';
import {
  berserkerOffersFor,
  berserkerSecondsLeft,
  hasOfferedBerserkerBoost,
  offerBerserkerBoost,
} from '../refills/berserkers';
import {
  keptBoosts,
  kindOf,
  MAX_PER_KIND,
  NUMBERS,
  secondsToNext,
  sendBoost,
  sentBoosts,
  takeBoost,
} from '../refills/boosts';
import type { World } from '../world';
import { countActions } from '../world/actions';
import { createPeriodStore, DAY, now, secondsLeftIn } from '../world/clock';
import { escapeHtml } from '../world/escape-html';
import { addToHistory } from '../world/history';
import type { Player } from '../world/player';
import { refusal, resultOf } from '../world/refusal';
import { schedule } from '../world/schedule';
import { allyRecord } from './clan';
import { addFavourToReturn } from './gifts';

/** Seconds until a neighbour answers a request. */
const REPLY_DELAY = 30;

/** The boosts that the player has sent and asked for today. Neighbours ask for one every day. */
const todaysBoosts = createPeriodStore(DAY, ({ id, isNeighbour }: Player) => ({
  sent: { energy: new Set<Player>(), stamina: new Set<Player>() },
  asked: new Map<RefillKind, number>(isNeighbour ? [[id % 2 ? 'energy' : 'stamina', now()]] : []),
}));

export const boostRequestsOf = (player: Player): [kind: RefillKind, since: number][] => [...todaysBoosts(player).asked];

export const canBoost = (player: Player, ally: Player, kind: RefillKind): boolean =>
  player.circle.has(ally) && !todaysBoosts(player).sent[kind].has(ally);

/** Sends an ally a boost. Returns the reason if that isn't allowed. */
function sendTo(player: Player, ally: Player | undefined, kind: RefillKind): string | undefined {
  if (!ally || !player.circle.has(ally)) return 'You can only send boosts to your Inner Circle.';
  if (!canBoost(player, ally, kind)) return `You've already sent ${escapeHtml(ally.name)} this boost today.`;
  if (!ally.isNeighbour) {
    if (!sendBoost(player, ally, kind)) return `${escapeHtml(ally.name)} hasn't accepted your last boost yet.`;
    const text = `${player.name} has sent you a boost.`;
    addToHistory(ally, { type: `${kind}_boosts_send`, title: 'Boost', text, other: player });
  }
  todaysBoosts(player).sent[kind].add(ally);
  countActions(player, { sentBoosts: 1 });
  return undefined;
}

function sendToAll(world: World, player: Player, kind: RefillKind, ids: string[]) {
  const refusals: Record<string, string> = {};
  for (const id of ids) {
    const msg = sendTo(player, world.players.get(Number(id)), kind);
    if (msg) refusals[id] = msg;
  }
  const txn = Object.keys(refusals).length < ids.length;
  const msg = txn ? 'Boosts Sent' : (Object.values(refusals).at(-1) ?? 'Choose an ally first.');
  return { txn, response: { txn, msg }, sent: refusals };
}

/** Returns the ids in a form field, which may be a list or a single value. */
export const idsIn = (field: Field | undefined): string[] =>
  (Array.isArray(field) ? field : [field]).filter((id) => typeof id === 'string');

/** Asks the Inner Circle for a boost, which a neighbour in it sends. Returns false for a second request that day. */
function requestBoost(player: Player, kind: RefillKind): boolean {
  const { asked } = todaysBoosts(player);
  if (asked.has(kind)) return false;
  asked.set(kind, now());
  const ally = [...player.circle.keys()].find(({ isNeighbour }) => isNeighbour);
  if (ally) schedule(player, REPLY_DELAY, () => void sendBoost(ally, player, kind));
  return true;
}

export const boosts = answers({
  'get_boost_count/': ({ player }) => {
    const { asked } = todaysBoosts(player);
    return {
      boosts: sentBoosts(player).length,
      request_en: !asked.has('energy'),
      request_st: !asked.has('stamina'),
      send_atk: !hasOfferedBerserkerBoost(player),
    };
  },
  'load_boost_requests/': ({ player }) => receivedBoosts(player),
  'get_top_allies/:kind': ({ player }, id) => {
    const kind = kindOf(id);
    const able = [...player.circle.keys()].filter((ally) => kind && canBoost(player, ally, kind));
    const isDone = player.circle.size > 0 && !able.length;
    return { top_alliance: !isDone && able.map(allyRecord) };
  },
  'send_boosts/:kind': ({ world, player, data }, id) => {
    const kind = kindOf(id);
    return kind ? sendToAll(world, player, kind, idsIn(data.target_ids)) : refusal("This boost doesn't exist.");
  },
  'request_boost/:kind': ({ player }, id) => {
    const kind = kindOf(id);
    return kind && requestBoost(player, kind) ? { txn: true } : refusal("You've already asked for this boost today.");
  },
  'send_attack_boost/': ({ player }) =>
    offerBerserkerBoost(player) ? { txn: true } : refusal('You can only send one Berserker Boost a day.'),

  'do_accept_boost/:kind/:sender': ({ player }, id, sender) => {
    const boost = sentBoosts(player).find(({ kind, from }) => kind === kindOf(id) && String(from.id) === sender);
    const msg = takeBoost(player, boost);
    if (boost && !msg) addFavourToReturn(player, boost.from);
    return resultOf(msg);
  },
  'do_accept_boost_all/': ({ player }) => {
    const waiting = [...sentBoosts(player)];
    const refusals = waiting.map((boost) => {
      const reason = takeBoost(player, boost);
      if (!reason) addFavourToReturn(player, boost.from);
      return reason;
    });
    const txn = refusals.includes(undefined);
    const left = refusals.find((reason) => reason);
    return {
      response: { txn, msg: left ?? (txn ? 'All Pending Boosts have been accepted' : 'You have no new boosts.') },
    };
  },
});

function receivedBoosts(player: Player): BoostsAnswer {
  const [energy_to, stamina_to, vaccine_time_left] = [
    secondsToNext(player, 'energy'),
    secondsToNext(player, 'stamina'),
    berserkerSecondsLeft(player),
  ];
  const records = (kind: RefillKind): ReceivedBoost[] =>
    keptBoosts(player, kind).map(({ from, at }) => ({
      boost_id: NUMBERS[kind],
      from_user_id: from.id,
      name: from.name,
      u_img: from.picture,
      sent_ts: at,
    }));
  return {
    energy_boosts: records('energy'),
    stamina_boosts: records('stamina'),
    attack_boosts: berserkerOffersFor(player).map(({ id, name, picture }) => ({
      u_id: id,
      from_user_id: id,
      name,
      u_img: picture,
      params: { expire_ts: now() + secondsLeftIn(DAY) },
    })),
    boosts_objects: { 1: { max_pending: MAX_PER_KIND }, 2: { max_pending: MAX_PER_KIND } },
    ...{ energy_to, stamina_to, vaccine_time_left },
    has_energy_to: energy_to > 0,
    has_stamina_to: stamina_to > 0,
    has_active_attack_boost: vaccine_time_left > 0,
  };
}
