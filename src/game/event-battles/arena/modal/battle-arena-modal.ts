import $ from 'jquery';
import { loadInto } from '../../../shell';
import { flagIn, listOf } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import { BaseWarsModal, type Pages } from '../../family/modal/base-wars-modal';
import { rewardTiersOf } from '../../family/modal/tiers';
import type { BattleArenaLobbyView } from '../lobby/battle-arena-lobby-view';
import { HELP, INFO } from './help';

/** The arena's help pages and cards, and the panel for joining. */
@view<BattleArenaModal>({
  events: {
    'click .ba_join_char': 'selectChar',
    'focus #arena_nickname': 'clearNickname',
    'input #arena_nickname': 'clearRefusal',
    'click #battle_arena_join_button': 'joinArena',
    'click .bb_close_join': 'close',
  },
})
export class BattleArenaModal extends BaseWarsModal {
  protected readonly info = INFO;
  protected readonly help = HELP;

  protected override pages(): Pages {
    return {
      ...super.pages(),
      char_chooser: () => this.renderCharChooser(),
      locked_leaderboard: () => this.openCard(this.warMarkup('wars_locked_template'), 'locked'),
    };
  }

  protected renderRewards(): void {
    this.openPage('rewards');
    loadInto(this, '#battle_arena_modal_contents', 'get_battle_arena_rewards/', ({ rewards }) => {
      const tiers = this.warMarkup('battle_arena_modal_rewards_template', { tiers: rewardTiersOf(rewards) });
      this.$('#battle_arena_modal_contents').html(tiers);
    });
  }

  // --- joining

  private renderCharChooser(): void {
    this.showLayer(this.warMarkup('battle_arena_join_modal_template'));
    loadInto(this, '#battle_arena_join_char_container', 'get_battle_arena_chars/', ({ chars }) => {
      const characters = this.warMarkup('battle_arena_join_modal_characters_template', { chars: listOf(chars) });
      this.$('#battle_arena_join_char_container').html(characters);
    });
  }

  selectChar({ currentTarget }: ViewEvent): void {
    this.$('.ba_join_char').removeClass('chosen');
    $(currentTarget).addClass('chosen');
    this.clearRefusal();
  }

  /** Clears the suggested nickname, but not one that the player has typed. */
  clearNickname(): void {
    const field = this.$('#arena_nickname');
    if (field.val() === this.getText('battle_arena.create_your_nickname')) field.val('');
  }

  /** Runs on each change: the refusal was about the former choice. */
  clearRefusal(): void {
    this.displayJoinError('');
  }

  async joinArena(tap: ViewEvent): Promise<void> {
    const character = this.$('.ba_join_char.chosen').data('id');
    const nickname = String(this.$('#arena_nickname').val() ?? '');
    this.displayJoinError('');
    if (character === undefined) return this.displayJoinError(this.getText('battle_arena.select_character'));
    // "." and ".." would change the request's path, even when encoded.
    if (/^\.\.?$/.test(nickname)) return this.displayJoinError(this.getText('battle_arena.unable_to_join'));
    const joined = await this.transact(tap, `do_join_battle_arena/${character}/${encodeURIComponent(nickname)}`, {
      can_queue: false,
      expects: (answer) => flagIn(answer.response?.join_result) && answer,
      draw: () => this.close(),
      toast: () => this.getText('battle_arena.registered_copy'),
      refused: (msg = this.getText('battle_arena.unable_to_join')) => this.displayJoinError(msg),
      refresh: () => this.closeIfJoined(),
    });
    if (joined) (this.parent.lobby as BattleArenaLobbyView).joinArena(joined.lobby_data);
  }

  /** Closes the panel if the player has joined although the answer got lost. */
  private async closeIfJoined(): Promise<void> {
    const isPresent = this.trackPresence();
    const { header } = this.parent;
    await header.refresh();
    if (isPresent() && flagIn(header.header_data.is_in)) this.close();
  }

  private displayJoinError(text: string): void {
    this.$('#arena_nickname_feedback').text(text).toggleClass('hide', !text);
  }
}
