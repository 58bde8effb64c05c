import $ from 'jquery';
import { addLayer } from '../../application';
import { view, ZEPView } from '../../views/zep-view';

/** A page with a title that covers the whole game. */
@view<FullModalView>({ events: { 'click .bb_close_full_modal': 'close' } })
export class FullModalView extends ZEPView {
  override render(_key: 'raid_help', data: { title: string }): void {
    if ($('#full_modal_container').length) return;
    this.setElement($(this.framework.html('generic_full_modal_template', data)));
    this.$('#full_modal_content').html(this.markup('full_modal_raid_help_template', 'card'));
    this.$el.prependTo('#mobile_wrapper');
    addLayer(this);
  }

  close(): void {
    this.$el.remove();
  }
}
