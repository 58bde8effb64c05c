import type { HealAnswer } from '../../src/game/shell/healing/answers';
import { answers } from '../answers';
import { createStore } from '../world';
import { pay } from '../world/money';
import { addToRecord, type Player } from '../world/player';

/** Power heals start at this level, cost this many times as much, and heal up to this share of the maximum. */
const POWER = { from: 5, times: 3, share: 1.5 };

/** Number of heals. Each heal has its own code, so that a repeated request isn't charged twice. */
const healsOf = createStore((_player: Player) => ({ times: 0 }));
const codeOf = (player: Player): string => `${player.id}-${healsOf(player).times}`;
addToRecord((player) => ({ hp_code: codeOf(player) }));

export const healing = answers({
  'do_get_heal_cost/': ({ player }) => {
    const price = player.healPrice;
    const powerPrice = price * POWER.times;
    return {
      cost: price,
      formatted_cost: price.toLocaleString('en'),
      canPHeal: player.level >= POWER.from,
      raw_p_cost: powerPrice,
      formatted_p_cost: powerPrice.toLocaleString('en'),
      raw_cash_flow: player.cash,
      hp_curr: player.health.secondsToNext(),
      hp_code: codeOf(player),
      medic_enabled: player.medic,
    };
  },
  'do_heal_user/:code': ({ player }, code) => heal(player, code, false),
  'do_heal_user/:code/1': ({ player }, code) => heal(player, code, true),
});

function heal(player: Player, code: string, isPower: boolean): HealAnswer {
  const { health } = player;
  const price = player.healPrice * (isPower ? POWER.times : 1);
  if (code !== codeOf(player)) return refusal("You've already been healed.");
  if (!price) return refusal("You're already at full health.");
  if (isPower && player.level < POWER.from) return refusal(`Power heals are for level ${POWER.from} and above.`);
  const { txn, diff } = pay(player, 'cash', price);
  if (!txn) return refusal("You don't have enough coins.", diff);
  healsOf(player).times += 1;
  health.add((isPower ? Math.floor(health.max * POWER.share) : health.max) - health.value());
  return { response: { txn: true, msg: 'Good as new. Mind the stitches.' } };
}

const refusal = (msg: string, diff?: number): HealAnswer => ({ response: { txn: false, msg, diff } });
