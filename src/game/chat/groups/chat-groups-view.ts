import _ from 'underscore';
import { askInBackground } from '../../views/requests';
import { listOf } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { GroupInvitation, GroupSummary } from '../engine/protocol';
import { ChatPage, type Hearing } from '../frame/chat-page';
import { chatEngine, groupForm, groupInvitations } from '../screens';
import { enterGroup, hearsOfGroups, tellGroup } from './entering';
import { choicesOf, type Listing, SORTS, type Sort } from './group-choices';

type Id = GroupSummary['_id'];

const KEPT = 'chat_group_sort_prefs';
/** Groups on a page. One with fewer is the last. */
const PAGE = 10;

/** The groups that players have founded: all of them, or those that the player is in. */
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

  postInit(): void {
    const kept = this.framework.getString(KEPT);
    if (kept && kept in SORTS) this.group_sort_key = kept as Sort;
  }

  /** With a group, on the way to its conversation. */
  override render(group?: Id): void {
    this.open({ title: this.getText('chat.groups'), content_html: this.markup('chat_groups_template', 'chat') });
    askInBackground('set_chat_room_pref/groups');
    this.offerChoices();
    this.countInvitations();
    chatEngine().emit('get_group_notifications');
    chatEngine().emit('get_groups_list', ['dropdown']);
    if (group) this.reach(() => enterGroup('group_switch', group));
    else this.list();
  }

  protected override hearing(): Hearing {
    const hearing = super.hearing();
    return {
      ...hearing,
      ...hearsOfGroups,
      group_list_dd: (groups) => {
        const own = listOf(groups);
        // The player may be choosing one just now.
        if (_.isEqual(own, this.my_groups)) return;
        this.my_groups = own;
        this.offerChoices();
        this.draw();
      },
      group_list: (groups) => this.show('my', groups),
      group_list_all: (groups) => this.show('all', groups),
      notifications_list: (invitations) => {
        this.invitations = listOf(invitations);
        this.countInvitations();
      },
      server_response: (...response) => {
        hearing.server_response?.(...response);
        this.list(this.group_list_page);
      },
    };
  }

  // --- the lists

  private offerChoices(): void {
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
    return this.list();
  }

  private sort(order: Sort): void {
    this.group_sort_key = order;
    this.framework.writeString(KEPT, order);
    this.list();
  }

  private list(page = 1): void {
    const engine = chatEngine();
    // Whoever looks for a group has left the conversation of the last.
    if (engine.getRoom() === 'groups') engine.joinDefaultRoom();
    this.group_list_page = page;
    this.$('.page').scrollTop(0);
    const order = this.group_sort_key.split('-') as [field: 'count' | 'ts' | 'a_ts', direction: 'asc' | 'desc'];
    this.reach(() =>
      this.last_group_list === 'my'
        ? engine.emit('get_groups_list', ['', ...order])
        : engine.emit('get_all_groups_list', [page, ...order]),
    );
  }

  private show(listing: Listing, groups: GroupSummary[]): void {
    if (listing !== this.last_group_list) return;
    this.listed = listOf(groups);
    this.reached();
    this.draw();
  }

  private draw(): void {
    const own = this.my_groups.map(({ _id }) => `${_id}`);
    const { listed, group_list_page: page } = this;
    const isAll = this.last_group_list === 'all';
    const vars = {
      groups: listed.map((group) => ({ ...group, joined: !isAll || own.includes(`${group._id}`) })),
      has_previous: isAll && page > 1,
      has_more: isAll && listed.length >= PAGE,
      is_empty: !listed.length && page === 1,
    };
    this.$('#chat_groups').html(this.markup('chat_group_rows_template', 'chat', vars));
  }

  showPrevious(): void {
    this.list(this.group_list_page - 1);
  }

  showNext(): void {
    this.list(this.group_list_page + 1);
  }

  // --- a group

  openGroup(tap: ViewEvent): void {
    enterGroup('group_switch', idOf(tap));
  }

  joinGroup(tap: ViewEvent): void {
    enterGroup('group_join', idOf(tap));
  }

  /** The server sends the lists anew. */
  leaveGroup(tap: ViewEvent): void {
    tellGroup('group_leave', idOf(tap));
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
