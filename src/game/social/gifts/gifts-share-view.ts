import $ from 'jquery';
import type { VarsOf } from '../../../framework/names';
import { addLayer, enterContext, load, OrrinMobile } from '../../application';
import { header, screen } from '../../application/navigation/screens';
import { safeMarkup, showToast } from '../../shell';
import { flagIn, type Numeric } from '../../views/server-values';
import { closeIfLost } from '../../views/transactions';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { pathOf } from '../paths';
import type { CatalogueAnswer, Gift } from './answers';
import { giftsById, tiersOf } from './catalogue';
import { openPane } from './pane';

const inviter = screen('friend_inviter_view', 'FriendInviterView');
const wishlist = screen('gifts_wishlist_view', 'GiftsWishlistView');

/** Lists all gifts. The player chooses one for several allies, for one player, or for their own wishlist. */
@view<GiftsShareView>({ events: { 'click .share_gift': 'shareGift' } })
export class GiftsShareView extends ZEPView {
  /** Gifts on the page, by id. */
  private gifts = new Map<string, Gift>();
  /** Id of the player who gets the chosen gift, or null if there may be several. */
  private single_send_uid: Numeric | null = null;
  /** Place on the wishlist for which the player chooses, or null. */
  private from_wl_pos: Numeric | null = null;

  override render(answer: CatalogueAnswer, from_send_msg = ''): void {
    openPane(this);
    const message = $('<p class="plate note"></p>').html(safeMarkup(from_send_msg));
    if (from_send_msg) message.appendTo(this.$('#gifts_action_content'));
    this.$('#gifts_content').html(this.markup('gift_tiers_template', 'gifts', this.setGifts(answer)));
    this.openTiers();
  }

  /** Shows the gifts for a single player. */
  reRenderShare(options: { single_share_modal: true; u_id: Numeric }): void {
    const show = (answer: CatalogueAnswer) => this.showForOne(answer, options);
    load('view_gift_send/', show, { data: { tiered_array: true, target_uid: options.u_id } });
  }

  /** Shows the gifts for a place on the player's own wishlist. */
  renderForWish(place: Numeric): void {
    const show = (answer: CatalogueAnswer) => {
      this.render(answer);
      this.from_wl_pos = place;
      // Going back leads to the wishlist.
      addLayer(this, { close: () => wishlist().reRenderWishlist(), leave: () => {} });
    };
    load('view_gift_send/', show, { data: { tiered_array: true } });
  }

  shareGift(tap: ViewEvent): void {
    const gift = this.gifts.get(tap.currentTarget.dataset.id ?? '');
    if (!gift) return;
    if (this.single_send_uid !== null) this.sendTo(this.single_send_uid, gift, tap);
    else if (this.from_wl_pos !== null) this.changeWish(this.from_wl_pos, gift, tap);
    else {
      inviter().setGiftMode(gift);
      inviter().render();
    }
  }

  private showForOne(answer: CatalogueAnswer, options: { single_share_modal: true; u_id: Numeric }): void {
    const vars = { ...this.setGifts(answer), src: this.getImage('gifts') };
    this.single_send_uid = options.u_id;
    header().setTitle(this.getText('gifts.send_a_gift'), true);
    $('#game_content').html(this.markup('share_gift_full_modal_template', 'gifts', vars));
    $('#page_wrapper').scrollTop(0);
    this.setElement($('#share_gift_full'));
    this.openTiers();
    enterContext(this, 'fullscreen', 'share_gift_modal_view', { reopen: () => this.reRenderShare(options) });
  }

  /** Stores the gifts and returns them for the template. Also forgets the receiver and the place on the wishlist. */
  private setGifts(answer: CatalogueAnswer): VarsOf<'gift_tiers_template'> {
    const tiers = tiersOf(answer, this.getText('gifts.gift_wishlist'));
    this.gifts = giftsById(tiers);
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
      refresh: 'nothing', // Trying again is safe: an ally gets only one gift a day.
    });
  }

  private changeWish(place: Numeric, { id }: Gift, tap: ViewEvent): void {
    const path = pathOf('swap_wishlist_item', id, place);
    // The answer is empty, so load the wishlist. After a lost answer, it shows whether the wish was changed.
    const showWishlist = () => wishlist().reRenderWishlist();
    if (path) this.transact(tap, path, { draw: showWishlist, refresh: closeIfLost(this, showWishlist) });
  }
}
