import { opens, opensAnswer, standIn } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    achievement_view: 'AchievementView';
    edit_trophy_case_view: 'EditTrophyCaseView';
  }
}

export const AchievementView = standIn('Achievements', {
  render: opensAnswer('achievement_view'),
  openAchievementsPage: opens('achievement_view'),
});
export const EditTrophyCaseView = standIn('Trophies', {
  loadTrophyCase: opens<[selected: string | number | false, reload: boolean]>('edit_trophy_case_view'),
});
