import { OrrinMobile, player } from '../../application';
import { numberIn } from '../../views/server-values';
import type { AttackKind, BossBattleData, HealAndAttack } from '../record';

/** What one action takes: at least, which is also the step, at most, and what the player chose last. */
export interface Range {
  min: number;
  max: number;
  value: number;
}

export function staminaRange({ stamina }: BossBattleData, kind: AttackKind): Range {
  const { min } = OrrinMobile.framework.config('boss_stamina_settings')[kind];
  return range(min, stamina?.[kind], stamina?.[`last_${kind}`]);
}

export function energyRange({ energy }: BossBattleData): Range {
  return range(numberIn(energy?.min_heal_value ?? 1), energy?.max_heal_value, energy?.last_heal);
}

/** Without amounts to start from there is nothing to choose. */
export function comboRange({ min_value, max_st_value, last_amounts }: HealAndAttack): Range {
  return range(numberIn(min_value), last_amounts && max_st_value, last_amounts?.stamina);
}

/** Who never has so much stamina isn't offered the power attack. */
export function canPowerAttack(): boolean {
  return Number(player().get('st_max')) >= OrrinMobile.framework.config('boss_stamina_settings').power.min;
}

/** What is healed beside an attack goes up in whole steps. */
export function energyBeside(stamina: number, { min_value, en_stam_ratio }: HealAndAttack): number {
  const steps = (stamina * numberIn(en_stam_ratio)) / numberIn(min_value);
  // 50 times 1.1 is a little more than 55.
  return Math.ceil(Number(steps.toFixed(6))) * numberIn(min_value);
}

/** What was chosen for another battle may be too much for this one. */
function range(min: number, most: unknown, last: unknown): Range {
  const max = Math.max(min, numberIn(most));
  return { min, max, value: Math.min(max, Math.max(min, numberIn(last))) };
}
