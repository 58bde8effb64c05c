import $ from 'jquery';
import { OrrinMobile, player } from '../../application';
import type { FilterView } from '../../shell';
import type { ChatMessage, ChatRoom } from '../../shell/chat';
import { showToast } from '../../views/notices';
import { askInBackground } from '../../views/requests';
import { type ViewEvent, view } from '../../views/zep-view';
import type { ChatNotice } from '../engine/messages';
import type { ChatHandlers } from '../frame/chat-page';
import { TalkPage } from '../frame/talk-page';
import { chatEngine, colors, groups, letters, mutes } from '../screens';
import * as jobs from './job-filters';

type Room = Exclude<ChatRoom, 'groups'>;

const NAMES = { world: 'chat.world', faction: 'chat.faction', job: 'chat.quests', lounge: 'chat.lounge' } as const;
const ROOMS = Object.keys(NAMES) as Room[];

/** The chat rooms: for all players, for the guild, for jobs such as raids, and the tavern. */
@view<ChatRoomView>({
  events: {
    'click .bb_show_mute': 'showMuted',
    'click #messages': 'showLetters',
    'click #groups': 'showGroups',
    'click #shop': 'showShop',
    'click .bb_filter_option': 'filterJobs',
    'click .bb_share_invite_code': 'shareInviteCode',
    'click .bb_lounge_opt_in': 'joinTavern',
    'click .chat-lounge-close-forum': 'openClosureNews',
  },
})
export class ChatRoomView extends TalkPage {
  protected readonly outbox = chatEngine().outboxes.rooms;
  current_room: Room = 'world';
  /** The server has closed the tavern. This stays true until the session ends. */
  private lounge_closed = false;

  /** Opens a room, or the last one if none is given. */
  override render(room = this.current_room): void {
    this.current_room = ROOMS.includes(room) ? room : 'world';
    const content_html = this.markup('chat_room_template', 'chat', { filters: jobs.filters() });
    this.open({ title: this.getText('chat.title'), content_html }, true);
    (this.framework.fetchObject('badges') || undefined)?.updateBadges();
    this.drawRoomFilter();
    this.enterRoom(this.current_room);
  }

  protected override handlers(): ChatHandlers {
    const inherited = super.handlers();
    return {
      ...inherited,
      history: (...history) => {
        inherited.history?.(...history);
        // A notice may have closed the composer. The history shows that the player can write.
        if (this.$('#messageInput').is(':disabled')) this.drawComposer(true);
      },
      no_faction: () => {
        chatEngine().setFaction(false);
        this.showNotice({ is_empty_faction: true });
      },
      lounge_opt: () => this.showNotice({ is_lounge_opt: true, lounge_opt_valid: true }),
      lounge_opt_invalid: () => this.showNotice({ is_lounge_opt: true, lounge_opt_valid: false }),
      lounge_closed: () => {
        this.lounge_closed = true;
        this.showNotice({ is_lounge_closed: true });
      },
    };
  }

  // --- entering a room

  /** Draws the menu of the rooms. It lists the tavern only if the server has sent the player there. */
  private drawRoomFilter(): void {
    const rooms = ROOMS.filter((room) => room !== 'lounge' || room === this.current_room);
    this.cleanChildren();
    // Create a separate filter, since the screen below may use the shared one.
    const filter: FilterView | false = this.framework.newView('FilterView', {
      view_name: 'chat_room',
      filter_div: 'chat_dd_wrapper',
      target_div: 'chatWrapper',
      filter_item_list: rooms.map((key) => ({
        key,
        name: this.getText(NAMES[key]),
        default: key === this.current_room,
      })),
      disable_sort: true,
      callback: (room) => this.enterRoom(room as Room),
    });
    if (!filter) return;
    this.attachChild(filter);
    filter.render();
  }

  private enterRoom(room: Room): void {
    this.current_room = room;
    OrrinMobile.setAnalyticsScreen(`chat_view_${room}`);
    if (room !== 'lounge') askInBackground(`set_chat_room_pref/${room}`);
    this.clearMessages();
    this.drawComposer(room === 'lounge' ? !this.lounge_closed : room !== 'faction' || chatEngine().testIfHasFaction());
    this.$('#chatFilterContainer').toggleClass('hide', room !== 'job');
    this.updateRecruitLink();
    this.waitFor(() => this.join(room));
  }

  /** Enters the room, and the server sends its history. If the player is in it already, asks for the history. */
  private async join(room: Room): Promise<boolean> {
    const engine = chatEngine();
    const isPresent = this.trackPresence();
    const isNewConnection = !engine.isConnected();
    // A new connection enters this room.
    if (isNewConnection) engine.joinRoom(room);
    const isConnected = await this.connect();
    if (!isConnected || isNewConnection || !isPresent() || this.current_room !== room) return isConnected;
    engine.updateHandshake();
    if (engine.getRoom() !== room) engine.joinRoom(room);
    else if (room === 'world') engine.emit('world_history');
    else engine.emit('get_room_history', [room]);
    return true;
  }

  private drawComposer(isOpen: boolean): void {
    const placeholder = this.getText(
      isOpen || this.current_room !== 'faction' ? 'chat.placeholder' : 'chat.no_faction_placeholder',
    );
    this.composer.draw(this.$('#chatFooter'), this.current_room, { placeholder, isClosed: !isOpen });
  }

  /** Shows why the player can't enter this room. */
  private showNotice(notice: ChatNotice): void {
    this.drawHistory([{ u_id: 0, name: 'System', msg: '', mobile: true, ...notice } as ChatMessage]);
    this.drawComposer(false);
  }

  joinTavern(): void {
    chatEngine().emit('opt_in_lounge');
  }

  openClosureNews(): void {
    this.framework.openWebPage(this.framework.config('lounge_closed_url'));
  }

  // --- the job room

  filterJobs({ currentTarget }: ViewEvent): void {
    jobs.choose(currentTarget.id);
    this.$('.bb_filter_option').removeClass('chosen');
    currentTarget.classList.add('chosen');
    this.updateRecruitLink();
    this.updateRows();
    this.scrollToEnd();
  }

  /** The job room has a notice of its own, which depends on the filter. */
  protected override showNoMessages(): void {
    if (this.current_room !== 'job') super.showNoMessages();
  }

  protected override updateRows(): void {
    const isJobs = this.current_room === 'job';
    const rows = this.messages.children().get();
    for (const row of rows)
      row.classList.toggle('hide', isJobs && !jobs.matches($(row).find('.chat-link-badge').text()));
    const isEmpty = isJobs && this.hasHistory && !this.messages.children(':not(.hide)').length;
    this.$('#noMessagesShowing').toggleClass('hide', !isEmpty);
  }

  private updateRecruitLink(): void {
    const isOffered = jobs.isChosen('filter-recruit') && Boolean(player().get('invite_url'));
    const bar = this.$('#shareRecruitLinkContainer').toggleClass('hide', !isOffered);
    bar.find('.button').removeClass('hide');
    bar.find('.amount').addClass('hide');
  }

  async shareInviteCode({ currentTarget }: ViewEvent): Promise<void> {
    const bar = $(currentTarget);
    const button = bar.find('.button');
    if (button.hasClass('hide')) return;
    button.addClass('hide');
    const isShared = await chatEngine().postMessage(player().get('invite_url') ?? '');
    if (!isShared) showToast('failure', this.getText('chat.unreachable'));
    button.toggleClass('hide', isShared);
    bar.find('.amount').toggleClass('hide', !isShared);
  }

  /** Names can't be tapped in the world room. */
  override viewPoster(tap: ViewEvent): void {
    if (this.current_room !== 'world') super.viewPoster(tap);
  }

  // --- the other pages

  showMuted(): void {
    mutes().render();
  }

  showLetters(): void {
    letters().render();
  }

  showGroups(): void {
    groups().render();
  }

  showShop(): void {
    colors().render();
  }
}
