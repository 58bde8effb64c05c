import _ from 'underscore';
import { screen } from '../../application/navigation/screens';
import { BottomPanelView, safeMarkup } from '../../shell';
import { closeIfLost } from '../../views/transactions';
import { type ViewEvent, view } from '../../views/zep-view';
import type { Blacklist, Blacklisted } from './answers';
import { withOwnId } from './with-own-id';

declare module '../../../framework/names' {
  interface ViewKeys {
    blacklist_panel_view: 'BlacklistPanelView';
  }
}

const rivals = screen('rivals_list_view', 'RivalsListView');

/** Panel that removes a player from the blacklist, or explains the blacklist. */
@view<BlacklistPanelView>({ events: { 'click #bb_confirm_remove_blacklist': 'confirmRemove' } })
export class BlacklistPanelView extends BottomPanelView {
  override render(question: Blacklisted): void {
    this.drawContent(this.markup('blacklist_panel_template', ['defense_panel', 'panel'], { question }));
  }

  showInfo({ info_title, info_text }: Pick<Blacklist, 'info_title' | 'info_text'>): void {
    const about = { title: safeMarkup(info_title), text: safeMarkup(info_text) };
    this.drawContent(this.markup('blacklist_panel_template', 'card', { about }));
  }

  async confirmRemove(tap: ViewEvent): Promise<void> {
    const isListOpen = rivals().trackPresence();
    const isRemoved = await this.transact(
      tap,
      `remove_player_from_blacklist/${withOwnId(tap.currentTarget.dataset.id)}`,
      {
        expects: 'response_text',
        draw: this.showResult,
        // Toasts are markup, but this text isn't: it names the other player.
        toast: (text) => _.escape(text),
        refresh: closeIfLost(this, () => {
          this.close();
          if (isListOpen()) rivals().loadBlacklist();
        }),
      },
    );
    if (isRemoved && isListOpen()) rivals().loadBlacklist();
  }

  private showResult(text: string): void {
    this.$('#blacklist_remove_text').text(text);
    this.$('#bb_confirm_remove_blacklist').remove();
    this.$('#bb_close_blacklist_panel').text(this.getText('card.cont'));
  }
}
