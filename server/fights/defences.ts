// Counter attacks and traps, which players set against somebody's next attack.

import type { CounterMetrics, CounterTrap, DefenceAnswer } from '../../src/game/fights/rivals/answers';
import { answers } from '../answers';
import type { World } from '../world';
import { DAY, now } from '../world/clock';
import { escapeHtml } from '../world/escape-html';
import type { Player } from '../world/player';
import { refusal } from '../world/refusal';
import { areSeparated, type Feud, feudsOf, feudWith } from './feuds';
import { clanSizeOf, isUndead, otherPlayerWith, UNKNOWN_PLAYER } from './opponents';

const MAX_COUNTERS = 5;
const MAX_TRAPS = 3;
/** Coins for each level of the player. The second counter attack against the same rival costs double, the third triple. */
const PRICES = { counter: 50, trap: 120 };
/** Damage of a counter attack, in percent of the attacker's health. */
const COUNTER_DAMAGE_PERCENT = 20;
/** Coins that a trap pays for each coin of its price. */
const TRAP_RETURN = 1.25;

export const defences = answers({
  'do_ambush_target/:target/:step': ({ world, player }, id, step) => orderDefence(world, player, id, step, COUNTER),
  'do_bounty_trap_target/:target/:step': ({ world, player }, id, step) => orderDefence(world, player, id, step, TRAP),

  'load_rivals/counterattacks': ({ player }) => list(player),
  'remove_counter_trap/:target/:kind': ({ world, player }, id, kind) => {
    const target = world.players.get(Number(id));
    if (!target) return refusal(UNKNOWN_PLAYER);
    const feud = feudWith(player, target);
    if (kind === 'trap') feud.trap = undefined;
    else feud.counters.pop();
    const { user, ...rest } = record([target, feud]);
    return { ...rest, returned_target_data: user, metrics: metrics(player) };
  },
  'batch_remove_counter_attacks_traps/:days': ({ player }, days) => {
    const isNew = (since: number) => since > now() - Number(days) * DAY;
    for (const [, feud] of feudsWithDefences(player)) feud.counters = feud.counters.filter(isNew);
    return list(player);
  },
});

/**
 * Triggers the player's defences against an attacker and returns what they did, if there were any. A counter attack
 * strikes back. A trap knocks the attacker out and pays coins.
 */
export function triggerDefences(player: Player, attacker: Player): { coins: number; blow: number } | undefined {
  const feud = feudWith(player, attacker);
  const { trap } = feud;
  const counter = feud.counters.shift();
  feud.trap = undefined;
  if (trap === undefined && counter === undefined) return undefined;
  const { health } = attacker;
  const force = trap === undefined ? Math.ceil((health.max * COUNTER_DAMAGE_PERCENT) / 100) : health.max;
  const blow = isUndead(attacker) ? 0 : Math.min(health.value(), force);
  health.spend(blow);
  const coins = Math.floor((trap ?? 0) * TRAP_RETURN);
  player.cash += coins;
  return { coins, blow };
}

// --- setting defences

interface Kind {
  price(player: Player, feud: Feud): number;
  /** Returns the reason why the player can't set another one. */
  refusal(player: Player, feud: Feud): string | undefined;
  set(feud: Feud, price: number): void;
  terms: string;
  done: string;
}

const COUNTER: Kind = {
  price: ({ level }, { counters }) => PRICES.counter * level * (counters.length + 1),
  refusal: (player) =>
    metrics(player).total_counters < MAX_COUNTERS
      ? undefined
      : `You can't prepare more than ${MAX_COUNTERS} counter attacks.`,
  set: ({ counters }) => counters.push(now()),
  terms: 'Prepare a counter attack for %d coins? It strikes back the next time %s attacks you.',
  done: 'Your counter attack is waiting for %s.',
};
const TRAP: Kind = {
  price: ({ level }) => PRICES.trap * level,
  refusal: (player, { trap }) => {
    if (trap !== undefined) return "You've already set a trap for this player.";
    return metrics(player).total_traps < MAX_TRAPS ? undefined : `You can't set more than ${MAX_TRAPS} traps.`;
  },
  set: (feud, price) => void (feud.trap = price),
  terms: 'Set a trap for %d coins? If %s attacks you, you get the coins back and a quarter more.',
  done: 'The trap is set. %s had better stay at home!',
};

/** Returns the price in the first step, and sets the defence in the second one ("1"). */
function orderDefence(world: World, player: Player, id: string, step: string, kind: Kind): DefenceAnswer {
  const target = otherPlayerWith(world, player, id);
  if (!target) return refuse(UNKNOWN_PLAYER);
  const name = escapeHtml(target.name);
  if (areSeparated(player, target)) return refuse(`You and ${name} can't attack each other because of the blacklist.`);
  const feud = feudWith(player, target);
  const reason = kind.refusal(player, feud);
  if (reason) return refuse(reason);
  const price = kind.price(player, feud);
  const cost = price.toLocaleString('en');
  const withValues = (text: string) => text.replace('%d', cost).replace('%s', () => name);
  if (step !== '1') return { response: { txn: true, msg: withValues(kind.terms), action: 'ask', cost } };
  if (price > player.cash) return refuse(`You need ${cost} coins for that.`);
  player.cash -= price;
  kind.set(feud, price);
  return { response: { txn: true, msg: withValues(kind.done) } };
}

const refuse = (mobile_error: string): DefenceAnswer => ({ response: { txn: false, mobile_error } });

// --- listing defences

const feudsWithDefences = (player: Player) =>
  feudsOf(player, ({ counters, trap }) => counters.length || trap !== undefined);

const list = (player: Player) => ({
  counter_attacks: feudsWithDefences(player).map(record),
  metrics: metrics(player),
  blacklist_enabled: true,
});

const record = ([target, { counters, trap }]: [Player, Feud]): CounterTrap => ({
  user: { u_id: target.id, name: target.name, lvl: target.level, general_size: clanSizeOf(target) },
  counter_show: counters.length > 0,
  counter_obj: { attack_trap_set: counters.length },
  trap_show: trap !== undefined,
});

function metrics(player: Player): CounterMetrics & Record<'total_counters' | 'total_traps', number> {
  const feuds = feudsWithDefences(player).map(([, feud]) => feud);
  return {
    total_counters: feuds.reduce((sum, { counters }) => sum + counters.length, 0),
    max_counters: MAX_COUNTERS,
    total_traps: feuds.filter(({ trap }) => trap !== undefined).length,
    max_traps: MAX_TRAPS,
  };
}
