/**
 * Exports both arming views and declares the keys that name them.
 */
declare module '../../framework/names' {
  interface ViewKeys {
    arming_view: 'ArmingView';
    arming_view_old: 'ArmingViewOld';
  }
}

export { ArmingView } from './arming-view';
export { ArmingViewOld } from './arming-view-old';
