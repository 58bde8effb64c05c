/**
 * Adds the goals' keys to the framework's `ViewKeys`, two of them for the same `GoalsView`, and
 * exports the view classes.
 */
declare module '../../framework/names' {
  interface ViewKeys {
    goals: 'GoalsView';
    goals_view: 'GoalsView';
    daily_activities_carousel_view: 'DailyActivitiesCarouselView';
    gamer_point_view: 'GamerPointView';
  }
}

export { DailyActivitiesCarouselView } from './daily-activities-carousel-view';
export { GamerPointView } from './gamer-points/gamer-point-view';
export { GoalsView } from './goals-view';
