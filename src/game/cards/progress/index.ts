import type { NoData } from '../../../framework/events';
import type { Alert } from '../../models/player-record';
import type { GatedInfo } from '../../shell/gated-features';
import type { CardDefinitions } from '../table';
import { achievement, levelUp } from './alerts';
import type { BattleAchievement, ClanArms, OfflineSummary } from './answers';
import { gatedInfo } from './gated-info';
import { skills } from './skills';
import { battleAchievements, clanArms, whileOffline } from './summaries';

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
  offline_achievement: OfflineSummary;
  /** From the inventory or, with `button`, from the allies. */
  armed_squad: ClanArms;
  battle_achievements: BattleAchievement[];
}

export const progress: CardDefinitions<ProgressCards> = {
  achievement,
  lvl_up: levelUp,
  skills,
  gated_info_panel: gatedInfo,
  offline_achievement: whileOffline,
  armed_squad: clanArms,
  battle_achievements: battleAchievements,
};
