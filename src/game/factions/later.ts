import type { RoutedAnswer } from '../application/answers';
import type { Count } from '../shell';
import { opens, standIn, standInPanel, tells } from '../shell/stand-in';
import type { Guild } from './guild';

declare module '../../framework/names' {
  interface ViewKeys {
    faction_activity_view: 'FactionActivityView';
    faction_create_view: 'FactionCreateView';
    season_panel_view: 'SeasonPanelView';
  }
}

export const FactionActivityView = standIn('Activity', {
  render: opens<[guild: Guild]>('faction_board'),
  showMessages: opens<[guild: Guild]>('faction_board'),
  showFeed: opens<[guild: Guild]>('faction_feed'),
});
export const FactionCreateView = standIn('Guilds', {
  /** To found a guild, and to edit the player's own. */
  preRender: tells(),
  preRenderEdit: tells<[id: Count]>(),
});

export const SeasonPanelView = standInPanel<[answer: RoutedAnswer]>('Guild Season Rewards');
