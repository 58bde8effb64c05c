import { screen } from '../../application/navigation/screens';
import { BottomPanelView, safeMarkup } from '../../shell';
import { closeIfLost } from '../../views/transactions';
import { type ViewEvent, view } from '../../views/zep-view';
import type { Blacklist, Blacklisted } from './answers';
import { pairWith } from './pair-with';

declare module '../../../framework/names' {
  interface ViewKeys {
    blacklist_panel_view: 'BlacklistPanelView';
  }
}

const rivals = screen('rivals_list_view', 'RivalsListView');

/** Takes somebody off the blacklist, or tells what it is for. */
@view<BlacklistPanelView>({ events: { 'click #bb_confirm_remove_blacklist': 'confirmRemove' } })
export class BlacklistPanelView extends BottomPanelView {
  override render(question: Blacklisted): void {
    this.drawContent(this.markup('blacklist_panel_template', ['defense_panel', 'panel'], { question }));
  }

  explain({ info_title, info_text }: Pick<Blacklist, 'info_title' | 'info_text'>): void {
    const about = { title: safeMarkup(info_title), text: safeMarkup(info_text) };
    this.drawContent(this.markup('blacklist_panel_template', 'card', { about }));
  }

  async confirmRemove(tap: ViewEvent): Promise<void> {
    const isListThere = rivals().trackPresence();
    const isGone = await this.transact(tap, `remove_player_from_blacklist/${pairWith(tap.currentTarget.dataset.id)}`, {
      expects: 'response_text',
      draw: this.tell,
      toast: (text) => text,
      refresh: closeIfLost(this, () => {
        this.close();
        if (isListThere()) rivals().loadBlacklist();
      }),
    });
    if (isGone && isListThere()) rivals().loadBlacklist();
  }

  private tell(text: string): void {
    this.$('#blacklist_remove_text').text(text);
    this.$('#bb_confirm_remove_blacklist').remove();
    this.$('#bb_close_blacklist_panel').text(this.getText('card.cont'));
  }
}
