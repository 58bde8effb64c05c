import { fills, standIn, tells } from '../shell/stand-in';
import type { Hitlist } from './answers';

declare module '../../framework/names' {
  interface ViewKeys {
    daily_quest_view: 'DailyQuestView';
    fight_drop_view: 'FightDropView';
    hitlist_view: 'HitlistView';
  }
}

export const DailyQuestView = standIn('Daily quests', { render: fills('#loot_content_container') });
export const FightDropView = standIn('Battle Drops', { preRender: tells() });
export const HitlistView = standIn('Bounties', { render: fills<[answer: Hitlist]>('#boss_collection') });
