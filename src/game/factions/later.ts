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

export const FactionListView = standIn('Guilds', { showFactionList: opens<[data?: object]>(), close: ignores() });
export const FactionView = standIn('GUILD', {
  renderFactionExternal:
    opens<[id: string | number, ignoreLock: boolean, activity: boolean, awards: boolean, data?: object]>(),
  render: opensAnswer,
  loadFaction: opens<[id: string | number]>(),
  factionQuestViewCollectModal: ignores<[reward: object]>(),
  showMessages: opens(),
  showMembers: opens(),
  showFeed: opens(),
  close: ignores(),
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
