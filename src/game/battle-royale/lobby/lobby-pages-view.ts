import $ from 'jquery';
import { addLayer, enterContext } from '../../application';
import type { Context } from '../../application/navigation/contexts';
import { battleRoyale, header } from '../../application/navigation/screens';
import { ZEPView } from '../../views/zep-view';
import type { LobbyData } from '../answers';
import type { ShownAchievement } from './achievements';
import type { BuyIn } from './buy-in';
import { leaderboardRows, paidOutRows, payoutRows } from './rows';

/** Pages that replace the lobby: leaderboard, rewards and achievements. */
export class LobbyPagesView extends ZEPView {
  achievement_data: ShownAchievement[] | false = false;
  ranked_rewards: LobbyData['ranked_rewards'] | false = false;
  /** Undefined if joining costs favor points. */
  protected buyIn?: BuyIn;

  renderEventInfo(): void {
    const info = this.framework.getPersistentView('battle_royale_event_info_view', 'BattleRoyaleEventInfoView');
    if (info) info.render();
  }

  renderLobbyLeaderboard(): Promise<void> {
    return this.ask('get_battle_royale_lobby_leaderboard/', ({ players }) => {
      const { rows, figure } = leaderboardRows(players);
      const columns = [this.getText('battle_royale.name'), figure && this.getText(`battle_royale.${figure}`)];
      header().setTitle(this.getText('header.previous_leaderboard'), true);
      this.drawPlaces('battle_royale_leaderboard_wrapper', { columns: columns.filter(Boolean), rows });
      this.enterPage('battle_royale_leaderboard_view');
    });
  }

  async renderLobbyRewards(): Promise<void> {
    if (this.buyIn) {
      header().setTitle(this.getText('header.my_rewards'), true);
      this.drawRewards(payoutRows(this.buyIn.payouts, this.ranked_rewards || {}));
      this.enterPage('battle_royale_lobby_rewards_view');
      return;
    }
    await this.ask('get_battle_royale_lobby_rewards/', ({ rewards }) => {
      header().setTitle(this.getText('header.previous_rewards'), true);
      this.drawRewards(paidOutRows(rewards));
      // This page has no context of its own. Without the layer, going back would leave the lobby, too.
      addLayer(this, { close: () => void battleRoyale().loadBattleRoyale(), leave: () => {}, isScreen: true });
    });
  }

  private drawRewards(rows: object[]): void {
    const columns = [this.getText('battle_royale.rewards')];
    this.drawPlaces('battle_royale_rewards_wrapper', { columns, rows, has_chests: true });
  }

  private drawPlaces(id: string, vars: object): void {
    $('#game_content').html(this.markup('battle_royale_places_template', 'battle_royale', { id, ...vars }));
    this.setElement($(`#${id}`));
  }

  renderLobbyAchievements(): void {
    header().setTitle(this.getText('header.achievements'), true);
    const vars = { achievement_data: this.achievement_data || [] };
    $('#game_content').html(this.markup('battle_royale_lobby_achievements_template', 'battle_royale', vars));
    this.setElement($('#battle_royale_achievements_wrapper'));
    this.enterPage('battle_royale_lobby_achievements_view');
  }

  protected enterPage(context: Context): void {
    enterContext(this, 'inline', context);
    // Going back must not lead to a match that the player has left.
    const contexts = this.framework.fetchObject('context');
    if (contexts) contexts.deleteContext('battle_royale_game_view');
  }
}
