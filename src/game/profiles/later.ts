import type { RoutedAnswer } from '../application/answers';
import { ignores, type Operation, opens, opensAnswer, type StandIn, standIn, uncovers } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    achievement_view: 'AchievementView';
    edit_trophy_case_view: 'EditTrophyCaseView';
    goals: 'GoalsView';
    goals_view: 'GoalsView';
    leaderboard_view: 'LeaderboardView';
    profile_modal: 'ProfileModalView';
    profile_view: 'ProfileView';
  }
}

export const AchievementView = standIn('Achievements', { render: opensAnswer });
export const EditTrophyCaseView = standIn('Trophies', {
  loadTrophyCase: opens<[selected: string | number | false, reload: boolean]>(),
});
/** There is nothing to count yet, but the header's icon leads to the goals. */
const opensIcon: Operation<[]> = function (this: StandIn) {
  const header = this.framework.fetchView('header');
  if (header) header.setGoalIconAccess();
};
export const GoalsView = standIn('Goals', {
  render: opensAnswer,
  showGoals: opens(),
  updateBadge: opensIcon,
  showDaiyQuests: opens(),
  showGPModal: opens(),
});
export const LeaderboardView = standIn('Leaderboards', { render: opens(), close: ignores() });
export const ProfileModalView = standIn('Player', { setUser: opensAnswer, closeProfileModal: uncovers });
/** No other part of the game enters the profile's context, or lets the player come back to unspent skill points. */
const opensProfile: Operation<[answer?: RoutedAnswer]> = function (this: StandIn) {
  const { framework } = this;
  this.show();
  const contexts = framework.fetchObject('context');
  if (contexts) contexts.setInlineContext('profile_account_sub_view');
  const user = framework.fetchObject('user');
  const header = framework.fetchView('header');
  if (header && user && Number(user.get('skl')) > 0) header.applySkills();
};
export const ProfileView = standIn('PROFILE', {
  loadProfile: opensProfile,
  spawnOGModal: ignores(),
  loadArming: opensAnswer,
  goToArming: opens(),
  loadVanity: opens(),
  loadStats: opens(),
});
