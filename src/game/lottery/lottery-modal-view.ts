import $ from 'jquery';
import type { Markup } from '../../framework/names';
import { addLayer, OrrinMobile } from '../application';
import { lottery } from '../application/navigation/screens';
import { view, ZEPView } from '../views/zep-view';

/** Base of the lottery's cards, such as tickets and results. Only one can be open. Closing it reloads the lottery. */
@view<LotteryModalView>({ events: { 'click .modal_close_button': 'close' } })
export class LotteryModalView extends ZEPView {
  /** Opens the card, and closes any other. `look` is a CSS class for the title. */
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

  /** Removes the card without reloading the lottery, because the player opens another screen. */
  protected leave(): void {
    this.$el.remove();
  }
}
