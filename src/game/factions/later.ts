import type { RoutedAnswer } from '../application/answers';
import type { Count } from '../shell';
import { standIn, standInPanel, tells } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    faction_create_view: 'FactionCreateView';
    season_panel_view: 'SeasonPanelView';
  }
}

export const FactionCreateView = standIn('Guilds', {
  /** To found a guild, and to edit the player's own. */
  preRender: tells(),
  preRenderEdit: tells<[id: Count]>(),
});

export const SeasonPanelView = standInPanel<[answer: RoutedAnswer]>('Guild Season Rewards');
