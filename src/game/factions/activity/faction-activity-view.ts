import type { Answers, Path } from '../../../framework/names';
import { load, OrrinMobile, Router } from '../../application';
import { chat } from '../../application/navigation/screens';
import { Composer, loadInto, ownMessage, postToBoard, showFilter } from '../../shell';
import { hasContent } from '../../views/refusals';
import { flagIn, listOf } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { FactionPage } from '../faction-page';
import type { Guild } from '../guild';
import type { BoardAnswer, FeedAnswer } from './answers';
import { boardRow, feedRow } from './rows';

const CONTENT = '#factions_activity_content_container';
const TEXTS = ['faction', 'message_view'] as const;

/** Filters of the feed and their texts. Only members can choose one: everybody else gets the public feed. */
const FILTERS = {
  member: 'faction.member',
  alliance: 'faction.alliance',
  enemy: 'faction.enemy',
  public: 'faction.pub',
} as const;
type Filter = keyof typeof FILTERS;

/** The guild's message board, which only members can read, and its feed of events. */
@view<FactionActivityView>({
  events: {
    'click #faction_msg_button': 'toggleMessages',
    'click #faction_feed_button': 'toggleFeed',
    'click #faction_chat_button': 'toggleChat',
    'click .bb_faction_board_boss': 'joinBossBattle',
  },
})
export class FactionActivityView extends FactionPage {
  /** The chosen filter is kept when the player opens another guild. */
  private filter_key: Filter = 'member';
  private readonly composer = new Composer({
    post: (msg) => this.postToFactionBoard(msg),
    posted: (msg, { src }) => this.addOwnMessage(msg, src),
    ids: {
      field: 'bb_faction_message_contents',
      left: 'bb_faction_msg_input_char_count',
      send: 'bb_send_faction_message',
    },
  });

  override render(guild: Guild): void {
    this.showMessages(guild);
  }

  /** Opens the message board for members, and the feed for everybody else. */
  showMessages(guild: Guild): void {
    this.draw(guild);
    if (guild.is_member) this.toggleMessages();
    else this.toggleFeed();
  }

  showFeed(guild: Guild): void {
    this.draw(guild);
    this.toggleFeed();
  }

  toggleMessages(): void {
    const { guild } = this;
    this.selectTab('msg');
    this.$('#faction_feed_filter').empty();
    this.composer.draw(this.$('#faction_msg_board_input'), `guild ${guild.f_id}`);
    this.enter('faction_board', () => this.showMessages(guild));
    this.loadContent('load_faction_msg_board', this.renderMessageBoard);
  }

  toggleFeed(): void {
    const { guild } = this;
    this.selectTab('feed');
    this.$('#faction_msg_board_input').empty();
    if (guild.is_member) this.drawFilter();
    this.enter('faction_feed', () => this.showFeed(guild));
    this.loadFeed();
  }

  toggleChat(): void {
    chat().render('faction');
  }

  joinBossBattle({ currentTarget }: ViewEvent): void {
    const { bid, uid, ts } = currentTarget.dataset;
    load(`do_load_boss_new/${bid}/${uid}/${ts}/`, Router.redirect);
  }

  private draw(guild: Guild): void {
    const vars = { ...this.headVars(guild), is_member: guild.is_member };
    this.open(guild, this.getText('faction.activity'), this.markup('faction_activity_template', 'faction', vars));
  }

  private selectTab(tab: 'msg' | 'feed'): void {
    for (const each of ['msg', 'feed']) this.$(`#faction_${each}_button`).toggleClass('chosen', each === tab);
  }

  private loadContent<P extends Path>(path: P, draw: (answer: Answers[P]) => void): Promise<void> {
    return loadInto(this, CONTENT, path, (answer) => {
      if (hasContent(answer)) draw.call(this, answer);
      else this.checkMembershipOf(this.guild, () => draw.call(this, answer));
    });
  }

  // --- the board

  private renderMessageBoard(answer: BoardAnswer): void {
    const messages = listOf(answer.social);
    const isEmpty = this.isPlaceholderOnly(messages, 'faction.empty_board_message');
    const vars = {
      rows: isEmpty ? [] : messages.map(boardRow(answer, this.guild.flag)),
      can_recruit: isEmpty && this.guild.is_recruiting,
      faction_string: this.getText('faction.faction'),
    };
    this.$(CONTENT).html(this.markup('faction_board_template', TEXTS, vars));
  }

  private postToFactionBoard(msg: string): Promise<Answers['post_faction_msg_board']> {
    OrrinMobile.logAnalyticsEvent('faction', { action: 'post_message' });
    const data = { msg, sticky: '0', req_id: 'FactionView.postToFactionBoard' };
    return postToBoard(this, 'post_faction_msg_board', data, {
      list: '#faction_board',
      path: 'load_faction_msg_board',
      read: ({ social }) => social,
    });
  }

  /** Adds the player's new message to the board, below the pinned ones. */
  private addOwnMessage(msg: string, src?: string): void {
    // The board is still loading, and the running request may not include the new message: load it again.
    if (!this.$('#faction_board').length) {
      this.loadContent('load_faction_msg_board', this.renderMessageBoard);
      return;
    }
    this.$(CONTENT).children('.empty').remove();
    const entry = this.framework.html('faction_msg_entry_template', ownMessage(msg, src));
    const pinned = this.$('#faction_board > .pinned').last();
    if (pinned.length) pinned.after(entry);
    else this.$('#faction_board').prepend(entry);
  }

  // --- the feed

  private drawFilter(): void {
    this.$('#faction_feed_filter').empty();
    showFilter({
      view_name: 'faction_feed',
      filter_div: 'faction_feed_filter',
      bottom_position: 0,
      filter_item_list: Object.entries(FILTERS).map(([key, name]) => ({
        key,
        name: this.getText(name),
        default: key === this.filter_key,
      })),
      callback: (key) => {
        this.filter_key = key as Filter;
        this.loadFeed();
      },
    });
  }

  private loadFeed(): Promise<void> {
    const { f_id, is_member } = this.guild;
    return this.loadContent(`load_feed/${f_id}/${is_member ? this.filter_key : 'public'}`, this.renderFactionFeed);
  }

  private renderFactionFeed({ locked, feed }: FeedAnswer): void {
    const entries = listOf(feed);
    const vars = {
      locked: flagIn(locked),
      title: this.getText('faction.feed_hidden'),
      rows: entries.map(feedRow),
      is_empty: !entries.length && !flagIn(locked),
      can_recruit: this.isPlaceholderOnly(entries, 'faction.empty_feed_message') && this.guild.is_recruiting,
    };
    this.$(CONTENT).html(this.markup('faction_feed_contents_template', TEXTS, vars));
  }

  /** Returns whether the list only holds the server's placeholder, a single entry that says that the list is empty. */
  private isPlaceholderOnly(
    entries: { msg?: string }[],
    textKey: 'faction.empty_board_message' | 'faction.empty_feed_message',
  ) {
    return entries.length === 1 && entries[0]?.msg === this.getText(textKey);
  }
}
