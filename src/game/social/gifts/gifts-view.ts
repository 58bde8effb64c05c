import $ from 'jquery';
import { enterContext, load } from '../../application';
import type { Context } from '../../application/navigation/contexts';
import { giftChooser, header, screen } from '../../application/navigation/screens';
import { view, ZEPView } from '../../views/zep-view';
import type { CatalogueAnswer } from './answers';

const received = screen('gifts_received_view', 'GiftsReceivedView');
const wishlist = screen('gifts_wishlist_view', 'GiftsWishlistView');

const TABS = ['received', 'share', 'wishlist'] as const;
type Tab = (typeof TABS)[number];

/** The gifts screen, with tabs for received gifts, gifts to share and the wishlist. */
@view<GiftsView>({
  events: {
    'click .show-received': 'showReceived',
    'click .show-share': 'showShare',
    'click .show-wishlist': 'showWishlist',
  },
})
export class GiftsView extends ZEPView {
  /** Message about the gifts that were just sent. It is shown once, above the gifts to share. */
  private from_send_msg = '';

  postInit({ sent_success_msg }: { sent_success_msg?: string }): void {
    if (sent_success_msg) this.from_send_msg = sent_success_msg;
  }

  override render(tab?: Tab): void {
    if (tab === 'share') this.showShare();
    else if (tab === 'wishlist') this.showWishlist();
    else this.showReceived();
  }

  showReceived(): void {
    load('get_gifts/', (answer) => this.open('received', 'gifts_received_view', () => received().render(answer)));
  }

  showShare(): void {
    const show = (answer: CatalogueAnswer) => {
      this.open('share', 'gifts_share_view', () => giftChooser().render(answer, this.from_send_msg));
      this.from_send_msg = '';
    };
    load('view_gift_send/', show, { data: { tiered_array: true } });
  }

  showWishlist(): void {
    load('get_wishlist/', (answer) => this.open('wishlist', 'gifts_wishlist_view', () => wishlist().render(answer)));
  }

  private open(shown: Tab, context: Context, draw: () => void): void {
    header().setTitle(this.getText('gifts.title'));
    // Keep the tabs if they are there: the first one has a badge.
    if (!$('#gifts').length) {
      const tabs = TABS.map((tab) => ({ tab, name: this.getText(`gifts.${tab}`), is_first: tab === 'received' }));
      $('#game_content').html(this.markup('new_gift_template', 'gifts', { tabs }));
    }
    this.setElement($('#gifts'));
    this.$('.tabs > a').removeClass('chosen').filter(`.show-${shown}`).addClass('chosen');
    draw();
    enterContext(this, 'inline', context);
  }
}
