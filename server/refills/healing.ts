import type { HealAnswer } from '../../src/game/shell/healing/answers';
import { answers } from '../answers';
import { createStore } from '../world';
import { pay } from '../world/money';
import { addToRecord, type Player } from '../world/player';

/** A power heal costs so many times as much, and leads beyond the maximum. */
const POWER = { from: 5, times: 3, share: 1.5 };

/** Each code is good for one heal, so that none is paid twice. */
const healed = createStore((_player: Player) => ({ times: 0 }));
const codeOf = (player: Player): string => `${player.id}-${healed(player).times}`;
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
  if (code !== codeOf(player)) return refusal('You have been healed already.');
  if (!price) return refusal('There is nothing left to heal.');
  if (isPower && player.level < POWER.from) return refusal(`Power heals are for level ${POWER.from} and above.`);
  const { txn, diff } = pay(player, 'cash', price);
  if (!txn) return refusal('The healer wants to be paid first.', diff);
  healed(player).times += 1;
  health.add((isPower ? Math.floor(health.max * POWER.share) : health.max) - health.value());
  return { response: { txn: true, msg: 'Good as new. Mind the stitches.' } };
}

const refusal = (msg: string, diff?: number): HealAnswer => ({ response: { txn: false, msg, diff } });
