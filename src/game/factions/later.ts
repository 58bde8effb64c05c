import type { RoutedAnswer } from '../application/answers';
import { standInPanel } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    season_panel_view: 'SeasonPanelView';
  }
}

export const SeasonPanelView = standInPanel<[answer: RoutedAnswer]>('Guild Season Rewards');
