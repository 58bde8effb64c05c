import { OrrinMobile, player } from '../../application';
import { numberIn } from '../../views/server-values';
import type { AttackKind, BossBattleData, HealAndAttack } from '../record';

/** Stamina or energy of an action. `min` is also the step, `value` is what the player chose last. */
export interface AmountRange {
  min: number;
  max: number;
  value: number;
}

export function staminaRange({ stamina }: BossBattleData, kind: AttackKind): AmountRange {
  const { min } = OrrinMobile.framework.config('boss_stamina_settings')[kind];
  return clampedRange(min, stamina?.[kind], stamina?.[`last_${kind}`]);
}

export function energyRange({ energy }: BossBattleData): AmountRange {
  return clampedRange(numberIn(energy?.min_heal_value ?? 1), energy?.max_heal_value, energy?.last_heal);
}

/** Returns the range for "Heal & Attack". Without last amounts, only the minimum can be chosen. */
export function comboRange({ min_value, max_st_value, last_amounts }: HealAndAttack): AmountRange {
  return clampedRange(numberIn(min_value), last_amounts && max_st_value, last_amounts?.stamina);
}

/** Returns whether the player's maximum stamina is enough for a power attack. */
export function canPowerAttack(): boolean {
  return Number(player().get('st_max')) >= OrrinMobile.framework.config('boss_stamina_settings').power.min;
}

/** Returns the energy that "Heal & Attack" uses with this stamina, rounded up to a whole step. */
export function energyForStamina(stamina: number, { min_value, en_stam_ratio }: HealAndAttack): number {
  const steps = (stamina * numberIn(en_stam_ratio)) / numberIn(min_value);
  // Removes rounding errors first: 50 * 1.1 is slightly above 55.
  return Math.ceil(Number(steps.toFixed(6))) * numberIn(min_value);
}

/** Limits the last chosen amount to this battle's range. */
function clampedRange(min: number, most: unknown, last: unknown): AmountRange {
  const max = Math.max(min, numberIn(most));
  return { min, max, value: Math.min(max, Math.max(min, numberIn(last))) };
}
