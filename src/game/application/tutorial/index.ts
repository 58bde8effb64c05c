export { FTUERouter } from './ftue-router';
export { NewFtueHostCharPanelView } from './new-ftue-host-char-panel-view';
