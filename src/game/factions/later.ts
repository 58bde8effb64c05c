import type { Framework } from '../../framework/index';
import type { RoutedAnswer } from '../application/answers';
import { ignores, opens, opensAnswer, standIn, standInPanel } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    faction_list_view: 'FactionListView';
    faction_view: 'FactionView';
    season_panel_view: 'SeasonPanelView';
  }
}

export const FactionListView = standIn('Guilds', {
  showFactionList: opens<[data?: object]>('faction_list_view'),
});
export const FactionView = standIn('Guilds', {
  renderFactionExternal:
    opens<[id: string | number, ignoreLock: boolean, activity: boolean, awards: boolean, data?: object]>(
      'faction_view',
    ),
  render: opensAnswer('faction_view'),
  loadFaction: opens<[id: string | number]>('faction_view'),
  factionQuestViewCollectModal: ignores<[reward: object]>(),
  showMessages: opens('faction_board'),
  showMembers: opens('faction_members'),
  showFeed: opens('faction_feed'),
});

export const SeasonPanelView = standInPanel<[answer: RoutedAnswer]>('Guild Season Rewards');

export class FactionRouter {
  private framework?: Framework;

  init(framework: Framework): void {
    this.framework = framework;
  }

  setData(_faction: object): void {}

  route(): void {
    this.renderFactionList();
  }

  renderFactionList(data?: object): void {
    const list = this.framework?.getPersistentView('faction_list_view', 'FactionListView');
    if (list) list.showFactionList(data);
  }
}
