import './answers';

declare module '../../framework/names' {
  interface ViewKeys {
    arming_view: 'ArmingView';
  }
}

export { ArmingView } from './arming-view';
