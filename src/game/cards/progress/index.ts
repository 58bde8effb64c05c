import type { NoData } from '../../../framework/events';
import type { Alert } from '../../models/player-record';
import type { GatedInfo } from '../../shell/gated-features';
import type { Family } from '../table';
import { achievement, levelUp } from './alerts';
import { gatedInfo } from './gated-info';
import { skills } from './skills';

export { Progress } from './progress';

declare module '../table' {
  interface InlineCards extends ProgressCards {}
}

export interface ProgressCards {
  achievement: Alert;
  lvl_up: Alert;
  /** Where skill points are spent. */
  skills: NoData;
  gated_info_panel: GatedInfo;
}

export const progress: Family<ProgressCards> = { achievement, lvl_up: levelUp, skills, gated_info_panel: gatedInfo };
