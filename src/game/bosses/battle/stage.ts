import { flagIn } from '../../views/server-values';
import type { BossActionResponse } from '../answers';
import type { BossModel } from '../boss-model';
import type { BossBattleData } from '../record';

/** Stage of a battle. It decides which buttons the player sees. "wait" is the break between attacks on a world boss. */
export type Stage = 'fight' | 'wait' | 'lost' | 'collect' | 'won';

export function stageOf(model: BossModel): Stage {
  switch (model.get('action')) {
    case 'timeout':
      return model.isRecharging() ? 'wait' : 'fight';
    case 'failed':
      return 'lost';
    case 'collect':
      return 'collect';
    case 'locked':
      return 'won';
    default:
      return 'fight';
  }
}

/** Returns the stage after an action. A world boss goes on after a break, other battles are over without `cont`. */
export function stageAfter(response: BossActionResponse, model: BossModel): Stage {
  const { type, action } = model.attributes;
  if ('cont' in response) return stageOf(model);
  if (type !== 'world' || action === 'collect') return 'collect';
  return model.isRecharging() ? 'wait' : 'fight';
}

/** Returns whether the raid uses the layout in which one button heals and attacks. */
export const hasOneButton = ({ type, attack_heal_combo_layout }: BossBattleData): boolean =>
  type === 'raid' && (flagIn(attack_heal_combo_layout) ?? false);
