/*
 * Exports the quest views and merges their keys, and the event for a completed quest, into the
 * framework's interfaces, so that both are type-checked.
 */
import type { NoData } from '../../framework/events';

declare module '../../framework/names' {
  interface ViewKeys {
    quest_view: 'QuestView';
    quest_response_view: 'QuestResponseView';
    travel_view: 'TravelView';
  }
}
declare module '../../framework/events' {
  interface GoalsEvents {
    quest_completed: NoData;
  }
}

export { QuestItemView } from './quest-item-view';
export { QuestResponseView } from './quest-response-view';
export { QuestView } from './quest-view';
export { TravelView } from './travel-view';
