declare module '../../framework/names' {
  interface ViewKeys {
    achievement_view: 'AchievementView';
    edit_trophy_case_view: 'EditTrophyCaseView';
  }
}

export { AchievementView } from './achievement-view';
export { EditTrophyCaseView } from './trophies/edit-trophy-case-view';
