import $ from 'jquery';
import { enterContext, load } from '../../application';
import type { Context } from '../../application/navigation/contexts';
import { giftChooser, header, screen } from '../../application/navigation/screens';
import { view, ZEPView } from '../../views/zep-view';
import type { CatalogueAnswer } from './answers';

const received = screen('gifts_received_view', 'GiftsReceivedView');
const wishlist = screen('gifts_wishlist_view', 'GiftsWishlistView');

/** By the classes of their taps. */
const TABS = ['received', 'share', 'wishlist'] as const;
type Tab = (typeof TABS)[number];

/** What others have sent the player, what can be given away, and what the player wishes for. */
@view<GiftsView>({
  events: {
    'click .show-received': 'showReceived',
    'click .show-share': 'showShare',
    'click .show-wishlist': 'showWishlist',
  },
})
export class GiftsView extends ZEPView {
  /** What came of the last gifts, until it has been said above the catalogue. */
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
    // The badge on its first tab stays.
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
