import { screen } from '../../application/navigation/screens';
import { BottomPanelView, formatted } from '../../shell';
import { closeIfLost } from '../../views/trading';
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
    this.fill(this.markup('blacklist_panel_template', ['defense_panel', 'panel'], { question }));
  }

  explain({ info_title, info_text }: Pick<Blacklist, 'info_title' | 'info_text'>): void {
    const about = { title: formatted(info_title), text: formatted(info_text) };
    this.fill(this.markup('blacklist_panel_template', 'card', { about }));
  }

  async confirmRemove(tap: ViewEvent): Promise<void> {
    const isListThere = rivals().presence();
    const isGone = await this.trade(tap, `remove_player_from_blacklist/${pairWith(tap.currentTarget.dataset.id)}`, {
      brings: 'response_text',
      draw: this.tell,
      news: (text) => text,
      renew: closeIfLost(this, () => {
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
