import $ from 'jquery';
import type { NoData } from '../../framework/events';
import type { Markup } from '../../framework/names';
import { shop } from '../application/navigation/screens';
import {
  covers,
  type Operation,
  type Outcome,
  opens,
  opensAnswer,
  type StandIn,
  standIn,
  standInPanel,
  tell,
  tells,
} from '../shell/stand-in';
import { view } from '../views/zep-view';
import type { ProfileAnswer } from './answers';

declare module '../../framework/names' {
  interface ViewKeys {
    achievement_view: 'AchievementView';
    edit_trophy_case_view: 'EditTrophyCaseView';
    goals: 'GoalsView';
    goals_view: 'GoalsView';
    leaderboard_view: 'LeaderboardView';
    profile_modal: 'ProfileModalView';
    profile_response_panel_view: 'ProfileResponsePanelView';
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
  interface AppUserEvents {
    /** So spelt by all who know it. */
    ally_droppped: NoData;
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
export const LeaderboardView = standIn('Leaderboards', { render: opens('leaderboard_view', { kind: 'fullscreen' }) });
/** The screen that a profile lies on, in a layer of its own. */
type Origin = 'boss' | 'chat' | 'faction_wars';

@view<ProfileModalView>({ events: { 'click .inline-close': 'inlineClose' } })
export class ProfileModalView extends standIn('Player', {
  setUser: covers<[answer: ProfileAnswer]>('profile_modal_view'),
  setUserWithBreakout: covers<[answer: ProfileAnswer]>('profile_modal_view'),
  sendUserGift: tells<[answer: ProfileAnswer]>(),
}) {
  /** For who opens it, to be put into the layer. */
  renderInjectable(_answer: ProfileAnswer, _origin: Origin): Markup {
    return this.framework.html('stand_in_profile_template');
  }

  inlineClose(_trigger?: unknown): void {
    $('#boss_profile_container, #faction_wars_ally_profile_container').addClass('hide').empty();
    $('#chat_profile_wrapper').remove();
  }
}
/** Shows what came of a slap or of a bounty. */
export class ProfileResponsePanelView extends standInPanel<
  [answer: Outcome],
  { modal_view?: { model: { get(field: 'u_id'): unknown } } }
>('Player') {
  response(_kind: 'punch' | 'bounty_confirm', answer: Outcome): void {
    this.say(answer);
  }

  renderFooter(response: Outcome): void {
    tell(response);
  }
}
