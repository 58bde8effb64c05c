import { load } from '../../application';
import { giftChooser } from '../../application/navigation/screens';
import { listOf } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { Wish } from './answers';
import { giftOf } from './catalogue';
import { openPane } from './pane';

/** The player's wishlist, which allies see when they choose a gift. */
@view<GiftsWishlistView>({ events: { 'click .bb_change_wishlist_item': 'swapItem' } })
export class GiftsWishlistView extends ZEPView {
  override render({ wishlist }: { wishlist?: Wish[] }): void {
    openPane(this);
    const slots = this.formatWishlist(listOf(wishlist));
    this.$('#gifts_action_content').html(this.markup('gift_wishlist_header_template', 'gifts'));
    this.$('#gifts_content').html(this.markup('gift_wishlist_content_template', 'gifts', { slots }));
  }

  reRenderWishlist(): void {
    load('get_wishlist/', (answer) => this.render(answer));
  }

  swapItem({ currentTarget }: ViewEvent): void {
    giftChooser().renderForWish(currentTarget.dataset.place ?? '');
  }

  /** Returns all places of the wishlist, including the empty ones. */
  private formatWishlist(wishes: Wish[]): object[] {
    const size = this.framework.config('wishlist_size');
    return Array.from({ length: size }, (_, place) => {
      const wish = wishes[place];
      const empty = { name: this.getText('gifts.empty_slot'), img: '', att: '--', def: '--' };
      return { ...(wish ? giftOf(wish) : empty), place, number: place + 1 };
    });
  }
}
