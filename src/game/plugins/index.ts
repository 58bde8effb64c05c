export { ZEPView } from './zep-view';
export { ZEPViewManager } from './zep-view-manager';
