import $ from 'jquery';
import type { Markup } from '../../framework/names';
import { addLayer, OrrinMobile } from '../application';
import { lottery } from '../application/navigation/screens';
import { view, ZEPView } from '../views/zep-view';

/** What lies over the lottery, one at a time: tickets, results, rules. Closing it brings the lottery up to date. */
@view<LotteryModalView>({ events: { 'click .modal_close_button': 'close' } })
export class LotteryModalView extends ZEPView {
  /** In place of the one that is open. `look` colours the title. */
  open(title: string, content: Markup, look = ''): void {
    const modal = $(this.markup('profile_info_modal_lottery_template', 'lottery', { title, look }));
    modal.find('#lottery_modal_content').html(content);
    modal.toggleClass('drawn', !OrrinMobile.shouldDisableAnimations());
    $('#lottery_modal').remove();
    this.setElement(modal.prependTo('#game_container'));
    addLayer(this, { leave: this.leave });
  }

  close(): void {
    this.leave();
    lottery().refresh();
  }

  /** The player goes elsewhere. */
  protected leave(): void {
    this.$el.remove();
  }
}
