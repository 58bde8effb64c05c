import { BaseWars, type EventHandlers } from '../family/base-wars';
import type { BattleArenaStanceView } from './chooser/battle-arena-stance-view';
import type { ArenaEvents } from './events';
import type { BattleArenaTargetList } from './list/battle-arena-target-list';

/** A free-for-all with nicknames. Players who are knocked out can revive, except in sudden death. */
export class BattleArena extends BaseWars {
  readonly key = 'battle_arena';
  declare list: BattleArenaTargetList;
  private stance!: BattleArenaStanceView;

  protected initializeViews(): void {
    this.header = this.part('battle_arena_header', 'BattleArenaHeader');
    this.lobby = this.part('battle_arean_lobby_view', 'BattleArenaLobbyView');
    this.footer = this.part('battle_arena_footer', 'BattleArenaFooter');
    this.feed = this.part('battle_arena_feed_view', 'BattleArenaFeedView');
    this.modal = this.part('battle_arena_modal_view', 'BattleArenaModal');
    this.profile = this.part('battle_arena_profile_view', 'BattleArenaProfile');
    this.list = this.part('battle_arena_target_list', 'BattleArenaTargetList');
    this.response = this.part('battle_arena_battle_response', 'BattleArenaBattleResponse');
    this.chooser = this.part('battle_arena_chooser_view', 'BattleArenaChooserView');
    this.stance = this.part('battle_arena_stance_view', 'BattleArenaStanceView');
  }

  protected override eventHandlers(): EventHandlers<ArenaEvents> {
    return {
      ...super.eventHandlers(),
      // The arena has no page for the results of the last battle, so this opens the current profile.
      render_results: () => this.renderProfile(),
      click_to_revive: (canRevive) => this.list.showRevive(canRevive),
      respawned: () => this.reloadAfterRevival(),
      render_defense_chooser: () => this.stance.render(),
      launch_battle_arena_char_chooser: () => this.renderModal('char_chooser'),
      locked_leaderboard: () => this.renderModal('locked_leaderboard'),
    };
  }

  protected override handleStateChange(): void {
    this.stance.close();
    super.handleStateChange();
  }

  private async reloadAfterRevival(): Promise<void> {
    await this.header.refresh();
    if (this.isOpen && this.isFighting) this.renderList();
  }

  /** Players have a profile as soon as they have registered. */
  override canViewProfile(): boolean {
    return this.isFighting || this.header.state === 'pending_participant';
  }
}
