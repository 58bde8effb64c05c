import $ from 'jquery';
import { addLayer } from '../../../application';
import { flagIn, listOf } from '../../../views/server-values';
import { view, ZEPView } from '../../../views/zep-view';
import type { OwnedItems } from '../../answers';

/** A window over the profile. It shows the characters to choose from, or the player's items. */
@view<ProfileWindowView>({ events: { 'click .modal_close_button': 'close' } })
export class ProfileWindowView extends ZEPView {
  /** Opens an empty window. The caller fills the element "profile_modal_contents". */
  open(title: string): void {
    this.$el.remove();
    this.setElement($(this.markup('profile_info_modal_template', 'profile', { title })).prependTo('#mobile_wrapper'));
    addLayer(this);
  }

  showItems(title: string, data: OwnedItems['data']): void {
    this.open(title);
    const items = listOf(data).map((item) => ({ ...item, land: flagIn(item.land) }));
    this.$('#profile_modal_contents').html(this.markup('profile_inventory_modal_template', 'profile', { items }));
  }

  close(): void {
    this.$el.remove();
  }
}
