import $ from 'jquery';
import { idPath } from '../../application/navigation/router-requests';
import { giftChooser } from '../../application/navigation/screens';
import { PagedList, showPlayer, showToast } from '../../shell';
import { flagIn, isSameId, listOf, type Numeric, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { faceOfAlly } from '../ally';
import { redraw } from '../redraw';
import { sendBoosts } from '../send-boosts';
import type { ClanMember, ClanPage } from './answers';
import { type Order, savedOrder, saveOrder } from './order';
import { sorter, squad } from './screens';

const LIST = '#squad_list_content';

/** Lists all allies, with buttons for sending them boosts and gifts. */
@view<SquadListView>({
  events: {
    'click .bb_squad_member': 'memberSelect',
    'click .bb_send_gift': 'sendGift',
    'click .bb_send_boost': 'sendBoost',
  },
})
export class SquadListView extends ZEPView {
  /** The last page that was loaded. */
  page = 1;
  /** All allies that have been listed so far, by id. */
  private readonly members = new Map<string, ClanMember>();

  private readonly allies = new PagedList(this, {
    list: LIST,
    path: (page, { sort, filter }: Order) => `load_sort_filterd_alliance/${page}/${sort}/${filter}`,
    read: ({ alliance, p_curr, p_max }: ClanPage) => {
      const page = numberIn(p_curr);
      return { rows: listOf(alliance), next: page < numberIn(p_max) && page + 1 };
    },
    add: (members, { p_curr }) => {
      this.page = numberIn(p_curr) || 1;
      $(LIST).append(this.rows(members));
    },
    more: 'bb_squad_list_load_more',
    empty: this.getText('invite.no_allies'),
  });

  override render(): void {
    $('#squad_container').html(this.markup('squad_list_template', 'invite'));
    this.setElement($('#squad_container'));
    sorter().render();
    this.sort(savedOrder());
  }

  /** Returns false if loading failed. The list then keeps its former order. */
  async sort(order: Order): Promise<boolean> {
    squad().exitFactionAddMode();
    const isShown = await this.allies.choose(order);
    if (isShown) saveOrder(order);
    return isShown;
  }

  /** Removes the filter if it shows only allies who are in the inner circle already. */
  async showCandidates(): Promise<void> {
    const order = savedOrder();
    const all: Order = { ...order, filter: 'all' };
    if (order.filter === all.filter || this.$('.bb_faction_add_cover').length) return;
    if (!(await this.allies.choose(all))) return;
    saveOrder(all);
    $('#sort_filter_wrapper').empty();
    sorter().render();
  }

  /** Removes the ally's row. All later allies move up, so loads the last page again for the one who is new on it. */
  async removeAlly(uid?: Numeric): Promise<void> {
    rowOf(uid)?.remove();
    const { sort, filter } = savedOrder();
    const more = this.$(`${LIST} > .more`);
    if (!this.$('.clan-member').length) await this.allies.choose({ sort, filter });
    else if (more.length) {
      await this.refreshFrom(`load_sort_filterd_alliance/${this.page}/${sort}/${filter}`, ({ alliance }) => {
        more.before(this.rows(listOf(alliance)));
      });
    }
  }

  memberSelect(tap: ViewEvent): void {
    const { uid = '', intop } = tap.currentTarget.dataset;
    if (squad().isInAddMode() && intop === 'false') squad().addToInnerCircle(tap, uid);
    else showPlayer(uid);
  }

  sendGift({ currentTarget }: ViewEvent): void {
    giftChooser().reRenderShare({ single_share_modal: true, u_id: currentTarget.dataset.uid ?? '' });
  }

  sendBoost(tap: ViewEvent): void {
    const { uid = '', bid = '' } = tap.currentTarget.dataset;
    const { energy_type } = this.framework.config('boosts_settings');
    const kind = numberIn(bid) === energy_type ? 'can_en_boost' : 'can_stm_boost';
    sendBoosts(this, tap, bid, [uid], {
      draw: () => {
        showToast('success', this.getText('boosts.sent'));
        this.refreshMember(uid, { [kind]: false });
      },
      // The player may have sent a boost from another device.
      refresh: () => this.refreshMember(uid),
    });
  }

  /** Updates an ally's row: at once with the known changes, and then with the answer of the server. */
  async refreshMember(uid: Numeric, known: Partial<ClanMember> = {}): Promise<void> {
    const id = idPath(uid);
    if (!id || !rowOf(uid)) return;
    this.updateRow(uid, known);
    await this.refreshFrom(`load_support_squad/1/level/${id}`, (answer) => {
      squad().update(answer);
      const member = listOf(answer.alliance).find(({ u_id }) => isSameId(u_id, uid));
      if (member) this.updateRow(uid, member);
    });
  }

  private updateRow(uid: Numeric, news: Partial<ClanMember>): void {
    const member = this.members.get(`${uid}`);
    const row = rowOf(uid);
    const [drawn] = member && row ? $(this.row({ ...member, ...news })) : [];
    if (row && drawn) redraw(row, drawn);
  }

  /** Skips allies who are listed already: they may have moved to the next page since. */
  private rows(members: readonly ClanMember[]): string {
    return members
      .filter(({ u_id }) => !rowOf(u_id))
      .map((member) => this.row(member))
      .join('');
  }

  private row(member: ClanMember): string {
    this.members.set(`${member.u_id}`, member);
    const { energy_type, stamina_type } = this.framework.config('boosts_settings');
    const vars = {
      ...faceOfAlly(member),
      // `in_top` may be unknown. The player can't add the ally then.
      intop: flagIn(member.in_top),
      is_out: flagIn(member.in_top) === false,
      send_buttons: [
        { can: member.can_en_boost, tap: 'bb_send_boost', icon: 'energy', bid: energy_type },
        { can: member.can_stm_boost, tap: 'bb_send_boost', icon: 'stamina', bid: stamina_type },
        { can: member.can_gift, tap: 'bb_send_gift', icon: 'gifts' },
      ],
    };
    return this.markup('squad_list_content_template', 'invite', vars);
  }
}

const rowOf = (uid?: Numeric): HTMLElement | null => document.getElementById(`squad_member_${uid}`);
