import type { NoData } from '../../framework/events';
import { shop } from '../application/navigation/screens';
import { covers, type Operation, opens, opensAnswer, type StandIn, standIn } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    achievement_view: 'AchievementView';
    edit_trophy_case_view: 'EditTrophyCaseView';
    goals: 'GoalsView';
    goals_view: 'GoalsView';
  }
}
declare module '../../framework/events' {
  /** What brings a goal nearer. */
  interface GoalsEvents {
    battle_completed: NoData;
    boss_attacked: NoData;
    helped: NoData;
    no_loot_chests: NoData;
  }
}

export const AchievementView = standIn('Achievements', {
  render: opensAnswer('achievement_view'),
  openAchievementsPage: opens('achievement_view'),
});
export const EditTrophyCaseView = standIn('Trophies', {
  loadTrophyCase: opens<[selected: string | number | false, reload: boolean]>('edit_trophy_case_view'),
});
/** There is nothing to count yet, but the header's icon leads to the goals. */
const opensIcon: Operation<[]> = function (this: StandIn) {
  const header = this.framework.fetchView('header');
  if (header) header.setGoalIconAccess();
};
export const GoalsView = standIn('Goals', {
  render: opensAnswer('goals_view'),
  showGoals: opens('goals_view'),
  updateBadge: opensIcon,
  showDaiyQuests: () => shop().showDailyQuests(),
  showGPModal: covers('gamer_point_view'),
});
