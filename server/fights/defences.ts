// Counter attacks and traps: what awaits whoever comes back to attack.

import type { CounterMetrics, CounterTrap, Defence } from '../../src/game/fights/rivals/answers';
import { answers } from '../answers';
import type { World } from '../world';
import { DAY, now } from '../world/clock';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { areApart, type Feud, feudsOf, feudWith } from './feuds';
import { clanOf, isUndead, NOBODY, otherWith } from './opponents';

const MOST_COUNTERS = 5;
const MOST_TRAPS = 3;
/** Coins for each level of the player. Each further counter attack on the same neighbour costs as much more. */
const PRICES = { counter: 50, trap: 120 };
/** In percent of the attacker's health. */
const BLOW = 20;
/** For each coin that it has cost. */
const TRAP_PAYS = 1.25;

export const defences = answers({
  'do_ambush_target/:target/:step': ({ world, player }, id, step) => set(world, player, id, step, COUNTER),
  'do_bounty_trap_target/:target/:step': ({ world, player }, id, step) => set(world, player, id, step, TRAP),

  'load_rivals/counterattacks': ({ player }) => list(player),
  'remove_counter_trap/:target/:kind': ({ world, player }, id, kind) => {
    const target = world.players.get(Number(id));
    if (!target) return refusal(NOBODY);
    const feud = feudWith(player, target);
    if (kind === 'trap') feud.trap = undefined;
    else feud.counters.pop();
    const { user, ...set } = record([target, feud]);
    return { ...set, returned_target_data: user, metrics: metrics(player) };
  },
  'batch_remove_counter_attacks_traps/:days': ({ player }, days) => {
    const isNew = (since: number) => since > now() - Number(days) * DAY;
    for (const [, feud] of waiting(player)) feud.counters = feud.counters.filter(isNew);
    return list(player);
  },
});

/**
 * What the defences have earned the player, if any have awaited the attacker. A counter attack strikes back; a trap
 * leaves nobody standing, and pays.
 */
export function springDefences(player: Player, attacker: Player): { coins: number; blow: number } | undefined {
  const feud = feudWith(player, attacker);
  const { trap } = feud;
  const counter = feud.counters.shift();
  feud.trap = undefined;
  if (trap === undefined && counter === undefined) return undefined;
  const { health } = attacker;
  const force = trap === undefined ? Math.ceil((health.max * BLOW) / 100) : health.max;
  const blow = isUndead(attacker) ? 0 : Math.min(health.value(), force);
  health.spend(blow);
  const coins = Math.floor((trap ?? 0) * TRAP_PAYS);
  player.cash += coins;
  return { coins, blow };
}

// --- setting them

interface Kind {
  price(player: Player, feud: Feud): number;
  /** Why there can't be one more. */
  refusal(player: Player, feud: Feud): string | undefined;
  set(feud: Feud, price: number): void;
  terms: string;
  done: string;
}

const COUNTER: Kind = {
  price: ({ level }, { counters }) => PRICES.counter * level * (counters.length + 1),
  refusal: (player) =>
    metrics(player).total_counters < MOST_COUNTERS ? undefined : `Nobody can prepare more than ${MOST_COUNTERS}.`,
  set: ({ counters }) => counters.push(now()),
  terms: 'For %d coins somebody waits behind the door. %s will be struck back at the next attack.',
  done: 'Somebody waits behind the door for %s.',
};
const TRAP: Kind = {
  price: ({ level }) => PRICES.trap * level,
  refusal: (player, { trap }) => {
    if (trap !== undefined) return 'There is one already. Two would catch each other.';
    return metrics(player).total_traps < MOST_TRAPS ? undefined : `Nobody can watch more than ${MOST_TRAPS}.`;
  },
  set: (feud, price) => void (feud.trap = price),
  terms: 'For %d coins there is a price on the head of %s. At the next attack on you it is yours, and a quarter more.',
  done: 'The trap is set. %s would do well to stay at home.',
};

/** Tells the price, and pays it in the second step. What is refused costs nothing. */
function set(world: World, player: Player, id: string, step: string, kind: Kind): Defence {
  const target = otherWith(world, player, id);
  if (!target) return refuse(NOBODY);
  if (areApart(player, target)) return refuse(`${target.name} keeps away from you, and you from them.`);
  const feud = feudWith(player, target);
  const reason = kind.refusal(player, feud);
  if (reason) return refuse(reason);
  const price = kind.price(player, feud);
  const cost = price.toLocaleString('en');
  const say = (text: string) => text.replace('%d', cost).replace('%s', target.name);
  if (step !== '1') return { response: { txn: true, msg: say(kind.terms), action: 'ask', cost } };
  if (price > player.cash) return refuse(`That takes ${cost} coins.`);
  player.cash -= price;
  kind.set(feud, price);
  return { response: { txn: true, msg: say(kind.done) } };
}

const refuse = (mobile_error: string): Defence => ({ response: { txn: false, mobile_error } });

// --- those that are set

const waiting = (player: Player) => feudsOf(player, ({ counters, trap }) => counters.length || trap !== undefined);

const list = (player: Player) => ({
  counter_attacks: waiting(player).map(record),
  metrics: metrics(player),
  blacklist_enabled: true,
});

const record = ([target, { counters, trap }]: [Player, Feud]): CounterTrap => ({
  user: { u_id: target.id, name: target.name, lvl: target.level, general_size: clanOf(target) },
  counter_show: counters.length > 0,
  counter_obj: { attack_trap_set: counters.length },
  trap_show: trap !== undefined,
});

function metrics(player: Player): CounterMetrics & Record<'total_counters' | 'total_traps', number> {
  const feuds = waiting(player).map(([, feud]) => feud);
  return {
    total_counters: feuds.reduce((sum, { counters }) => sum + counters.length, 0),
    max_counters: MOST_COUNTERS,
    total_traps: feuds.filter(({ trap }) => trap !== undefined).length,
    max_traps: MOST_TRAPS,
  };
}
