import $ from 'jquery';
import { enterContext } from '../../application';
import { footer, gifts, header, screen } from '../../application/navigation/screens';
import { PagedList, showToast } from '../../shell';
import { flagIn, listOf, numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { ChoosingView } from '../choosing/choosing-view';
import type { Gift, GiftTarget, GiftTargetsAnswer } from '../gifts/answers';
import { pathOf } from '../paths';
import type { Order } from './share-gift-sort-filter-view';

const sorter = screen('share_gift_sort_filter', 'ShareGiftSortFilterView');

const LIST = '#in_game_friends_container';

/** Lets the player choose the allies who get a gift. */
@view<FriendInviterView>({
  events: {
    'input #search_friends_val': 'filterFriends',
    'focus #search_friends_val': 'clearSearch',
    'click .bb_inviter_user': 'toggleUserSelection',
    'click #select_all_friends': 'selectAll',
    'click #deselect_all_friends': 'deselectAll',
    'click .bb_send_gifts': 'sendGifts',
    'click #go_to_mob': 'renderMob',
  },
})
export class FriendInviterView extends ChoosingView {
  protected override readonly names = {
    player: 'bb_inviter_user',
    id_prefix: 'user_friend_',
    all: 'select_all_friends',
    none: 'deselect_all_friends',
    send: 'bb_send_gifts',
    level: 'choosing.level',
  } as const;
  private gift!: Gift;

  private readonly friends = new PagedList(this, {
    list: LIST,
    path: (page, { sort }: Order) => `load_gift_support_squad/${page}/${sort}`,
    data: ({ filter }) => ({ mobile_filter: filter }),
    read: (answer: GiftTargetsAnswer) => ({ rows: listOf(answer.alliance), next: nextPage(answer) }),
    add: (friends, answer) => this.addFriends(friends, nextPage(answer) !== false),
    more: 'bb_in_game_load_more',
  });

  setGiftMode(gift: Gift): void {
    this.gift = gift;
  }

  override render(): void {
    header().setTitle(this.getText('inviter.title'));
    const dock = this.dock(this.getText('inviter.send_gifts'));
    $('#game_content').html(this.markup('friend_inviter_template', 'inviter', { ...this.gift, dock }));
    this.setElement($('#share_gift_wrapper'));
    this.user_ids.clear();
    this.updateSelection();
    const callback = () => this.loadFriends();
    this.framework.getPersistentView('share_gift_sort_filter', 'ShareGiftSortFilterView', { callback });
    sorter().render();
    this.loadFriends();
    enterContext(this, 'inline', 'friend_inviter_active_view');
    // Going back skips this screen, since the player has to choose a gift first.
    const contexts = this.framework.fetchObject('context') || undefined;
    contexts?.abandonContexts(['friend_inviter_active_view']);
  }

  // --- searching in the loaded allies

  filterFriends(): void {
    const wanted = `${this.$('#search_friends_val').val()}`.toLowerCase();
    this.$(`${LIST} h3`).each((_, name) => {
      $(name).closest('li').toggleClass('hide', !name.textContent?.toLowerCase().includes(wanted));
    });
    const isFound = !wanted || this.$(`${LIST} li:not(.hide) h3`).length > 0;
    this.$('#nobody_found').toggleClass('hide', isFound);
    this.updateSelection();
  }

  clearSearch(): void {
    this.$('#search_friends_val').val('');
    this.filterFriends();
  }

  // --- sending

  sendGifts(tap: ViewEvent): void {
    const path = pathOf('send_multi_gifts', this.gift.id);
    if (!path) return;
    this.transact(tap, path, {
      data: { target_ids: [...this.user_ids] },
      expects: ({ txn }) => flagIn(txn),
      refused: (msg) => {
        showToast('failure', msg ?? this.getText('gifts.unable_to_send_gift'));
        this.removeSentUsers();
        if (!$(LIST).children(':not(.more)').length) this.loadFriends();
      },
      draw: (_yes, { msg }) => {
        this.removeSentUsers();
        this.framework.getPersistentView('gifts_view', 'GiftsView', { sent_success_msg: msg });
        gifts().render('share');
      },
      refresh: (isLost) => isLost && this.reload(),
    });
  }

  renderMob(): void {
    footer().navClan();
  }

  /** Allies who got their gift today aren't in the new list. */
  private reload(): void {
    if (!this.el.isConnected) return;
    this.user_ids.clear();
    this.loadFriends();
  }

  private loadFriends(): Promise<boolean> {
    return this.friends.choose(sorter().order);
  }

  /** Lists the allies who can still get a gift today. */
  private addFriends(friends: readonly GiftTarget[], hasMore: boolean): void {
    const list = $(LIST);
    list.children('.empty').remove();
    list.append(this.rows(friends.filter(({ can_gift }) => flagIn(can_gift) !== false)));
    this.filterFriends();
    if (list.children().length) return;
    const note = friends.length > 0 && this.getText(hasMore ? 'inviter.these_have_gifts' : 'inviter.all_have_gifts');
    list.append(this.markup('friend_inviter_no_friends_template', 'inviter', { note }));
  }
}

function nextPage({ p_curr, p_max }: GiftTargetsAnswer): number | false {
  const page = numberIn(p_curr);
  return page < numberIn(p_max) && page + 1;
}
