import _ from 'underscore';
import { askInBackground } from '../../views/requests';
import { listOf } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { GroupInvitation, GroupSummary } from '../engine/protocol';
import { type ChatHandlers, ChatPage } from '../frame/chat-page';
import { chatEngine, groupForm, groupInvitations } from '../screens';
import { enterGroup, groupHandlers, sendGroupRequest } from './entering';
import { choicesOf, type Listing, SORTS, type Sort } from './group-choices';

type Id = GroupSummary['_id'];

const STORED_AS = 'chat_group_sort_prefs';
/** Number of groups on a page. A page with fewer groups is the last one. */
const PAGE_SIZE = 10;

/** Lists all groups, or those of the player. */
@view<ChatGroupsView>({
  events: {
    'click #create_group_button': 'createGroup',
    'click #group_notifs_button': 'showInvitations',
    'click .bb_open_group': 'openGroup',
    'click .bb_join_group': 'joinGroup',
    'click .bb_leave_group': 'leaveGroup',
    'click .bb_previous_groups': 'showPrevious',
    'click .bb_more_groups': 'showNext',
  },
})
export class ChatGroupsView extends ChatPage {
  invitations: GroupInvitation[] = [];
  private my_groups: GroupSummary[] = [];
  private listed: GroupSummary[] = [];
  private last_group_list: Listing = 'all';
  private group_list_page = 1;
  private group_sort_key: Sort = 'count-desc';
  private isRequestingOwn = false;

  postInit(): void {
    const kept = this.framework.getString(STORED_AS);
    if (kept && kept in SORTS) this.group_sort_key = kept as Sort;
  }

  /** Shows the groups. If one is given, enters it. */
  override render(group?: Id): void {
    this.open({ title: this.getText('chat.groups'), content_html: this.markup('chat_groups_template', 'chat') });
    askInBackground('set_chat_room_pref/groups');
    this.drawChoices();
    this.countInvitations();
    this.requestOwn();
    if (group) this.waitFor(() => enterGroup('group_switch', group));
    else this.loadList();
  }

  protected override handlers(): ChatHandlers {
    const inherited = super.handlers();
    return {
      ...inherited,
      ...groupHandlers,
      group_list_dd: (groups) => {
        const own = listOf(groups);
        // Don't redraw an unchanged menu: the player may have it open.
        if (_.isEqual(own, this.my_groups)) return;
        this.my_groups = own;
        this.drawChoices();
        this.draw();
      },
      group_list: (groups) => this.showList('my', groups),
      group_list_all: (groups) => this.showList('all', groups),
      notifications_list: (invitations) => {
        this.invitations = listOf(invitations);
        this.countInvitations();
      },
      server_response: (...response) => {
        inherited.server_response?.(...response);
        this.loadList(this.group_list_page);
      },
      reconnected: () => {
        this.requestOwn();
        if (!this.pendingRequest) this.requestList();
      },
    };
  }

  // --- the lists

  private drawChoices(): void {
    const listed = choicesOf(this.my_groups, this.last_group_list, this.group_sort_key);
    this.cleanChildren();
    const choices = this.framework.newView('MultiDropdownView', {
      multi_dropdown_content: listed,
      multi_dropdown_div: 'chat_group_choices',
      view_name: listed[0]?.data.find(({ default_selection }) => default_selection)?.name,
      header_update_key: 'group',
      callback: (chosen) => {
        const [group, sort] = chosen.map(({ data }) => data.find(({ active }) => active)?.key);
        return sort === this.group_sort_key ? this.choose(group ?? 'all') : this.sort(sort as Sort);
      },
    });
    if (!choices) return;
    this.attachChild(choices);
    choices.render();
  }

  private choose(group: string): unknown {
    if (group !== 'all' && group !== 'my') return enterGroup('group_switch', group);
    this.last_group_list = group;
    return this.loadList();
  }

  private sort(order: Sort): void {
    this.group_sort_key = order;
    this.framework.writeString(STORED_AS, order);
    this.loadList();
  }

  private loadList(page = 1): void {
    const engine = chatEngine();
    // The player has left the conversation of the last group.
    if (engine.getRoom() === 'groups') engine.joinDefaultRoom();
    this.group_list_page = page;
    this.$('.page').scrollTop(0);
    this.waitFor(() => this.requestList());
  }

  private requestList(): Promise<boolean> {
    const order = this.group_sort_key.split('-') as [field: 'count' | 'ts' | 'a_ts', direction: 'asc' | 'desc'];
    return this.last_group_list === 'my'
      ? chatEngine().emit('get_groups_list', ['', ...order])
      : chatEngine().emit('get_all_groups_list', [this.group_list_page, ...order]);
  }

  /** Requests the player's invitations, and their groups for the menu. */
  private async requestOwn(): Promise<void> {
    // These requests may already be waiting for the new connection.
    if (this.isRequestingOwn) return;
    this.isRequestingOwn = true;
    chatEngine().emit('get_group_notifications');
    await chatEngine().emit('get_groups_list', ['dropdown']);
    this.isRequestingOwn = false;
  }

  private showList(listing: Listing, groups: GroupSummary[]): void {
    if (listing !== this.last_group_list) return;
    this.listed = listOf(groups);
    this.finishWaiting();
    this.draw();
  }

  private draw(): void {
    const own = this.my_groups.map(({ _id }) => `${_id}`);
    const { listed, group_list_page: page } = this;
    const isAll = this.last_group_list === 'all';
    const vars = {
      groups: listed.map((group) => ({ ...group, joined: !isAll || own.includes(`${group._id}`) })),
      has_previous: isAll && page > 1,
      has_more: isAll && listed.length >= PAGE_SIZE,
      is_empty: !listed.length && page === 1,
    };
    this.$('#chat_groups').html(this.markup('chat_group_rows_template', 'chat', vars));
  }

  showPrevious(): void {
    this.loadList(this.group_list_page - 1);
  }

  showNext(): void {
    this.loadList(this.group_list_page + 1);
  }

  // --- a group

  openGroup(tap: ViewEvent): void {
    enterGroup('group_switch', idOf(tap));
  }

  joinGroup(tap: ViewEvent): void {
    enterGroup('group_join', idOf(tap));
  }

  /** Leaves a group. The server then sends the new lists. */
  leaveGroup(tap: ViewEvent): void {
    sendGroupRequest('group_leave', idOf(tap));
  }

  createGroup(): void {
    groupForm().create();
  }

  // --- invitations

  showInvitations(): void {
    groupInvitations().render(this.invitations);
  }

  private countInvitations(): void {
    const { length } = this.invitations;
    this.$('#group_notifs_button > .badge')
      .text(length)
      .toggleClass('hide', length === 0);
  }
}

const idOf = ({ currentTarget }: ViewEvent): string => currentTarget.dataset.id ?? '';
