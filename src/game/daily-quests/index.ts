declare module '../../framework/names' {
  interface ViewKeys {
    daily_quest_view: 'DailyQuestView';
  }
}

export { DailyQuestView } from './daily-quest-view';
