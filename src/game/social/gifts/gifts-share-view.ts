import $ from 'jquery';
import { addLayer, enterContext, load, OrrinMobile } from '../../application';
import { header, screen } from '../../application/navigation/screens';
import { safeMarkup, showToast } from '../../shell';
import { flagIn, type Numeric } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { pathOf } from '../paths';
import type { CatalogueAnswer, Gift } from './answers';
import { giftsIn, tiersOf } from './catalogue';
import { newGround } from './ground';

const inviter = screen('friend_inviter_view', 'FriendInviterView');
const wishlist = screen('gifts_wishlist_view', 'GiftsWishlistView');

/** All that can be given away: to many, to one player, or as a wish of the player's own. */
@view<GiftsShareView>({ events: { 'click .share_gift': 'shareGift' } })
export class GiftsShareView extends ZEPView {
  /** Those on the page, by id. */
  private gifts = new Map<string, Gift>();
  /** What is chosen there goes to this player alone, */
  private single_send_uid: Numeric | null = null;
  /** or to this place on the wishlist. */
  private from_wl_pos: Numeric | null = null;

  override render(answer: CatalogueAnswer, from_send_msg = ''): void {
    newGround(this);
    const told = $('<p class="plate note"></p>').html(safeMarkup(from_send_msg));
    if (from_send_msg) told.appendTo(this.$('#gifts_action_content'));
    this.$('#gifts_content').html(this.markup('gift_tiers_template', 'gifts', this.take(answer)));
    this.openTiers();
  }

  /** For one player alone. */
  reRenderShare(options: { single_share_modal: true; u_id: Numeric }): void {
    const show = (answer: CatalogueAnswer) => this.showForOne(answer, options);
    load('view_gift_send/', show, { data: { tiered_array: true, target_uid: options.u_id } });
  }

  /** For a place on the player's own wishlist. */
  renderForWish(place: Numeric): void {
    const show = (answer: CatalogueAnswer) => {
      this.render(answer);
      this.from_wl_pos = place;
      // The way back leads to the list of wishes.
      addLayer(this, { close: () => wishlist().reRenderWishlist(), leave: () => {} });
    };
    load('view_gift_send/', show, { data: { tiered_array: true } });
  }

  shareGift(tap: ViewEvent): void {
    const gift = this.gifts.get(tap.currentTarget.dataset.id ?? '');
    if (!gift) return;
    if (this.single_send_uid !== null) this.sendTo(this.single_send_uid, gift, tap);
    else if (this.from_wl_pos !== null) this.wish(this.from_wl_pos, gift, tap);
    else {
      inviter().setGiftMode(gift);
      inviter().render();
    }
  }

  private showForOne(answer: CatalogueAnswer, options: { single_share_modal: true; u_id: Numeric }): void {
    const vars = { ...this.take(answer), src: this.getImage('gifts') };
    this.single_send_uid = options.u_id;
    header().setTitle(this.getText('gifts.send_a_gift'), true);
    $('#game_content').html(this.markup('share_gift_full_modal_template', 'gifts', vars));
    $('#page_wrapper').scrollTop(0);
    this.setElement($('#share_gift_full'));
    this.openTiers();
    enterContext(this, 'fullscreen', 'share_gift_modal_view', { reopen: () => this.reRenderShare(options) });
  }

  /** What the catalogue is for ends with it. */
  private take(answer: CatalogueAnswer): object {
    const tiers = tiersOf(answer, this.getText('gifts.gift_wishlist'));
    this.gifts = giftsIn(tiers);
    this.single_send_uid = this.from_wl_pos = null;
    return { tiers };
  }

  private openTiers(): void {
    this.$('details.open').prop('open', true);
  }

  private sendTo(player: Numeric, { id }: Gift, tap: ViewEvent): void {
    const path = pathOf('send_single_gift', id, player);
    if (!path) return;
    const leave = () => OrrinMobile.revertContext('share_gift_modal_view');
    this.transact(tap, path, {
      expects: ({ txn }) => flagIn(txn),
      refused: (msg) => {
        showToast('failure', msg ?? this.getText('gifts.unable_to_send_gift'));
        leave();
      },
      draw: () => {
        showToast('success', this.getText('gifts.gift_sent'));
        leave();
      },
      refresh: 'nothing', // Another try gives the ally no second gift.
    });
  }

  private wish(place: Numeric, { id }: Gift, tap: ViewEvent): void {
    const path = pathOf('swap_wishlist_item', id, place);
    // It answers with nothing but yes.
    if (path) this.transact(tap, path, { draw: () => wishlist().reRenderWishlist(), refresh: 'nothing' });
  }
}
