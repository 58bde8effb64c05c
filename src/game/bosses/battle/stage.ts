import { flagIn } from '../../views/server-values';
import type { BossActionResponse } from '../answers';
import type { BossModel } from '../boss-model';
import type { BossBattleData } from '../record';

/** What there is to do for the player: to fight, to wait for the next attack, to buy more time, to collect, to look. */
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

/** A world boss has only had enough of this player for now. */
export function stageAfter(response: BossActionResponse, model: BossModel): Stage {
  const { type, action } = model.attributes;
  if ('cont' in response) return stageOf(model);
  if (type !== 'world' || action === 'collect') return 'collect';
  return model.isRecharging() ? 'wait' : 'fight';
}

/** A raid may heal and attack with the same tap. */
export const hasOneButton = ({ type, attack_heal_combo_layout }: BossBattleData): boolean =>
  type === 'raid' && (flagIn(attack_heal_combo_layout) ?? false);
