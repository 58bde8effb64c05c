import type { RoutedAnswer } from '../application/answers';
import { fills, standIn, standInPanel, tells } from '../shell/stand-in';
import type { Hitlist } from './answers';

declare module '../../framework/names' {
  interface ViewKeys {
    daily_quest_view: 'DailyQuestView';
    fight_drop_view: 'FightDropView';
    hitlist_view: 'HitlistView';
    profile_defense_panel_view: 'ProfileDefensePanelView';
    rivals_list_view: 'RivalsListView';
  }
}

/** Whom the panel is about: a profile, or the row of a list. */
export interface TargetHolder {
  model: { get(field: 'u_id'): unknown };
}

export const DailyQuestView = standIn('Daily quests', { render: fills('#loot_content_container') });
export const FightDropView = standIn('Battle Drops', { preRender: tells() });
export const HitlistView = standIn('Bounties', { render: fills<[answer: Hitlist]>('#boss_collection') });
export const RivalsListView = standIn('Rivals', { render: fills<[answer: RoutedAnswer]>('#boss_collection') });

export const ProfileDefensePanelView = standInPanel<
  [target: { blacklist_enabled?: boolean; blacklisted?: boolean }],
  { modal_view?: TargetHolder }
>('Defend');
