// Players send boosts to each other's inner circle. How they work lies with the refills.
import type { Refilled } from '../../src/game/cards/refills/answers';
import type { BoostsAnswer, ReceivedBoost } from '../../src/game/social/boosts/answers';
import { answers, type Field } from '../answers';
import { berserkersFor, hasOfferedRage, offerRage, rageLeft } from '../refills/berserkers';
import { keptBoosts, kindOf, MOST, NUMBERS, restOf, sendBoost, sentBoosts, takeBoost } from '../refills/boosts';
import type { World } from '../world';
import { DAY, keepFor, now, until } from '../world/clock';
import { countDeeds } from '../world/deeds';
import { note } from '../world/history';
import type { Player } from '../world/player';
import { refusal, verdict } from '../world/refusal';
import { soon } from '../world/soon';
import { allyRecord } from './clan';
import { owe } from './gifts';

/** Seconds until a neighbour has found one. */
const THOUGHT = 30;

/** What was sent, and when the player has asked for any. Neighbours ask every day. */
const todays = keepFor(DAY, ({ id, isNeighbour }: Player) => ({
  sent: { energy: new Set<Player>(), stamina: new Set<Player>() },
  asked: new Map<Refilled, number>(isNeighbour ? [[id % 2 ? 'energy' : 'stamina', now()]] : []),
}));

export const boostsWanted = (player: Player): [kind: Refilled, since: number][] => [...todays(player).asked];

export const canBoost = (player: Player, ally: Player, kind: Refilled): boolean =>
  player.circle.has(ally) && !todays(player).sent[kind].has(ally);

/** Says why not, if so. */
function send(player: Player, ally: Player | undefined, kind: Refilled): string | undefined {
  if (!ally || !player.circle.has(ally)) return 'Only those of your inner circle drink from your cup.';
  if (!canBoost(player, ally, kind)) return `${ally.name} has had one of you today.`;
  if (!ally.isNeighbour) {
    if (!sendBoost(player, ally, kind)) return `${ally.name} has not touched your last one yet.`;
    const text = `${player.name} has sent you a boost.`;
    note(ally, { type: `${kind}_boosts_send`, title: 'Boost', text, other: player });
  }
  todays(player).sent[kind].add(ally);
  countDeeds(player, { sentBoosts: 1 });
  return undefined;
}

function sendAll(world: World, player: Player, kind: Refilled, ids: string[]) {
  const refusals: Record<string, string> = {};
  for (const id of ids) {
    const msg = send(player, world.players.get(Number(id)), kind);
    if (msg) refusals[id] = msg;
  }
  const txn = Object.keys(refusals).length < ids.length;
  const msg = txn ? 'Boosts Sent' : (Object.values(refusals).at(-1) ?? 'Nobody was chosen.');
  return { txn, response: { txn, msg }, sent: refusals };
}

/** Fields come as lists, or alone. */
export const idsIn = (field: Field | undefined): string[] =>
  (Array.isArray(field) ? field : [field]).filter((id) => typeof id === 'string');

/** A neighbour of the inner circle has one left. */
function ask(player: Player, kind: Refilled): boolean {
  const { asked } = todays(player);
  if (asked.has(kind)) return false;
  asked.set(kind, now());
  const ally = [...player.circle.keys()].find(({ isNeighbour }) => isNeighbour);
  if (ally) soon(player, THOUGHT, () => void sendBoost(ally, player, kind));
  return true;
}

export const boosts = answers({
  'get_boost_count/': ({ player }) => {
    const { asked } = todays(player);
    return {
      boosts: sentBoosts(player).length,
      request_en: !asked.has('energy'),
      request_st: !asked.has('stamina'),
      send_atk: !hasOfferedRage(player),
    };
  },
  'load_boost_requests/': ({ player }) => received(player),
  'get_top_allies/:kind': ({ player }, id) => {
    const kind = kindOf(id);
    const able = [...player.circle.keys()].filter((ally) => kind && canBoost(player, ally, kind));
    const isDone = player.circle.size > 0 && !able.length;
    return { top_alliance: !isDone && able.map(allyRecord) };
  },
  'send_boosts/:kind': ({ world, player, data }, id) => {
    const kind = kindOf(id);
    return kind ? sendAll(world, player, kind, idsIn(data.target_ids)) : refusal('Nobody knows that boost.');
  },
  'request_boost/:kind': ({ player }, id) => {
    const kind = kindOf(id);
    return kind && ask(player, kind) ? { txn: true } : refusal('They heard you the first time.');
  },
  'send_attack_boost/': ({ player }) =>
    offerRage(player) ? { txn: true } : refusal('One such speech a day is enough.'),

  'do_accept_boost/:kind/:sender': ({ player }, id, sender) => {
    const boost = sentBoosts(player).find(({ kind, from }) => kind === kindOf(id) && String(from.id) === sender);
    const msg = takeBoost(player, boost);
    if (boost && !msg) owe(player, boost.from);
    return verdict(msg);
  },
  'do_accept_boost_all/': ({ player }) => {
    const waiting = [...sentBoosts(player)];
    const refusals = waiting.map((boost) => {
      const reason = takeBoost(player, boost);
      if (!reason) owe(player, boost.from);
      return reason;
    });
    const txn = refusals.includes(undefined);
    const left = refusals.find((reason) => reason);
    return {
      response: { txn, msg: left ?? (txn ? 'All Pending Boosts have been accepted' : 'No boosts wait for you.') },
    };
  },
});

function received(player: Player): BoostsAnswer {
  const [energy_to, stamina_to, vaccine_time_left] = [
    restOf(player, 'energy'),
    restOf(player, 'stamina'),
    rageLeft(player),
  ];
  const records = (kind: Refilled): ReceivedBoost[] =>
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
    attack_boosts: berserkersFor(player).map(({ id, name, picture }) => ({
      u_id: id,
      from_user_id: id,
      name,
      u_img: picture,
      params: { expire_ts: now() + until(DAY) },
    })),
    boosts_objects: { 1: { max_pending: MOST }, 2: { max_pending: MOST } },
    ...{ energy_to, stamina_to, vaccine_time_left },
    has_energy_to: energy_to > 0,
    has_stamina_to: stamina_to > 0,
    has_active_attack_boost: vaccine_time_left > 0,
  };
}
