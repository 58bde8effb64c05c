import type { Markup } from '../../../../framework/names';
import { OrrinMobile } from '../../../application';
import { gainsOf } from '../../../shell';
import { flagIn, isEmpty } from '../../../views/server-values';
import { view } from '../../../views/zep-view';
import type { WarLobby, WarRewards } from '../../answers';
import { BaseWarsLobbyView } from '../../family/lobby/base-wars-lobby-view';

/** The arena's lobby, with the rewards of the last battle. */
@view<BattleArenaLobbyView>({
  events: {
    'click .bb_collect_arena_rewards': 'collectRewards',
    'click #battle_arena_join_now_button': 'launchChooser',
    'click #battle_arena_view_leaderboard': 'tryToViewLeaderboard',
  },
})
export class BattleArenaLobbyView extends BaseWarsLobbyView {
  protected readonly scene = 'arena_ring';

  protected rewardsMarkup(vars: object): Markup {
    return this.warMarkup('battle_arena_waiting_rewards_template', vars);
  }

  protected moreMarkup(vars: object): Markup {
    return this.warMarkup('battle_arena_last_war_template', vars);
  }

  override renderKilled(): void {
    this.load((lobby) => this.showKilled(lobby));
  }

  /** The lobby may report the elimination before the header does. */
  protected override renderLobby(lobby: Partial<WarLobby>): void {
    if (flagIn(lobby.killed)) this.showKilled(lobby);
    else super.renderLobby(lobby);
  }

  private showKilled(lobby: Partial<WarLobby>): void {
    this.lobby_data = lobby;
    const killed = this.warMarkup('battle_arena_killed_lobby_template', this.buildTemplateVars());
    this.$('.war-lobby-content').html(killed);
  }

  launchChooser(): void {
    this.framework.notify('launch_battle_arena_char_chooser', 'battle_arena');
  }

  /** Runs after the player has registered, even if they have left the arena since. `lobby` is its new state. */
  joinArena(lobby?: WarLobby): void {
    if (!isEmpty(lobby) && this.el.isConnected) this.renderLobby(lobby);
    this.notify('joined_war');
    OrrinMobile.logAnalyticsEvent('arena', { action: 'signup' });
    OrrinMobile.qResetActionCount('battle_arena_attack');
  }

  protected getCollectRewardResponse({ cash, xp, offer }: WarRewards): Markup {
    const gains = gainsOf(['coin', cash], ['other', xp, 'XP'], ['favor', offer, 'FP']);
    return this.markup('battle_arena_reward_collect_template', 'battle_arena_collect', { gains });
  }

  protected logUserCollect(): void {
    OrrinMobile.logAnalyticsEvent('arena', { action: 'collect' });
  }
}
