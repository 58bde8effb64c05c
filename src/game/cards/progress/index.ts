import type { NoData } from '../../../framework/events';
import type { Alert } from '../../models/player-record';
import type { GatedInfo } from '../../shell/gated-features';
import type { CardDefinitions } from '../table';
import { achievement, levelUp } from './alerts';
import type { BattleAchievement, ClanArms, OfflineSummary } from './answers';
import { gatedInfo } from './gated-info';
import { skills } from './skills';
import { battleAchievements, clanArms, offlineSummary } from './summaries';

export { Progress } from './progress';

declare module '../table' {
  interface InlineCards extends ProgressCards {}
}

export interface ProgressCards {
  achievement: Alert;
  lvl_up: Alert;
  /** Lets the player spend skill points. */
  skills: NoData;
  gated_info_panel: GatedInfo;
  offline_achievement: OfflineSummary;
  /** Opened from the inventory, or from the allies with `button` set. */
  armed_squad: ClanArms;
  battle_achievements: BattleAchievement[];
}

export const progress: CardDefinitions<ProgressCards> = {
  achievement,
  lvl_up: levelUp,
  skills,
  gated_info_panel: gatedInfo,
  offline_achievement: offlineSummary,
  armed_squad: clanArms,
  battle_achievements: battleAchievements,
};
