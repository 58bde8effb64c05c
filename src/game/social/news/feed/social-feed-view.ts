import $ from 'jquery';
import type { TextKey } from '../../../../framework/names';
import { OrrinMobile } from '../../../application';
import { showFaction } from '../../../application/navigation/router-shortcuts';
import { footer } from '../../../application/navigation/screens';
import { openPanel, PagedList } from '../../../shell';
import type { FilterKey } from '../../../shell/filters/filter-view';
import { refusalIn } from '../../../views/refusals';
import { listOf } from '../../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import type { FeedAnswer, FeedEntry } from '../answers';
import { type AllyAction, type Result, showActionResult } from '../panel/news-panel-view';
import { ACTIONS } from './actions';
import { isOver, rowOf } from './rows';

/** Storage key of the chosen kind of events. Other screens set it before they open the feed. */
const SAVED_KIND = 'social_pref';
/** The server sends this message in place of an empty feed. */
const EMPTY_FEED_MESSAGE = 'Your Feed is currently empty.';

/** The feed of what allies do and ask for. */
@view<SocialFeedView>({
  events: {
    'click .feed-entry': 'act',
    'click .feed-author, .feed-entry.faced > :first-child': 'viewAuthor',
    'click .bb_show_faction': 'showFaction',
    'click .bb_invite_friends': 'goToClan',
  },
})
export class SocialFeedView extends ZEPView {
  private entries: FeedEntry[] = [];
  /** Kind of the listed events. */
  private kind = '';
  private readonly list = new PagedList(this, {
    list: '#social_feed_list',
    path: (_page, kind: string) => `load_social_new/personal/${kind}` as const,
    read: ({ social }) => ({ rows: listOf(social).filter(({ msg }) => msg !== EMPTY_FEED_MESSAGE) }),
    add: (entries) => this.draw(entries),
  });

  /** Draws the feed. The answer has all kinds of events. If the player has chosen one kind, it is loaded next. */
  override render(answer: FeedAnswer): void {
    OrrinMobile.setAnalyticsScreen('social_feed');
    this.setElement($('#news_collection'));
    this.$el.html(this.framework.html('social_feed_template'));
    const kinds = listOf(answer.filter_events);
    const chosen = kinds.find((kind) => kind === this.framework.getString(SAVED_KIND));
    const filter = this.setupFilter(kinds, answer);
    if (filter && chosen) filter.setActiveByKey(chosen);
    else this.show(answer);
  }

  // --- choosing a kind of events

  private setupFilter(kinds: string[], all: FeedAnswer) {
    const choose = async (key: FilterKey) => {
      const isShown = await this.list.choose(`${key}`);
      if (isShown && filter && filter.getActive() === key) {
        this.kind = `${key}`;
        this.framework.writeString(SAVED_KIND, this.kind);
      }
      // If nothing is listed yet, show all events.
      if (!isShown && !this.$('#social_feed_list > li').length) this.show(all);
      return isShown;
    };
    const filter = this.framework.getPersistentView('filter_view', 'FilterView', {
      view_name: 'news',
      filter_div: 'social_filter_container',
      filter_item_list: kinds.map((key) => ({ key, name: this.getText(`filter_news.${key}` as TextKey) })),
      callback: choose,
    });
    if (filter && kinds.length) filter.render();
    return filter;
  }

  private show(answer: FeedAnswer): void {
    [this.kind = ''] = listOf(answer.filter_events);
    this.list.show(answer, this.kind);
  }

  private draw(entries: readonly FeedEntry[]): void {
    this.entries = [...entries];
    const rows = entries.map((entry, place) => rowOf(this, entry, place));
    // The newest call to a boss battle stands out at the top, with a picture.
    const place = entries.findIndex((entry) => entry.type === 'boss-view' && entry.act && !isOver(entry));
    if (rows[place]) rows[place] = { ...rows[place], scene: this.getImage('boss_call') };
    this.$('#social_feed_list').append(this.markup('social_feed_entries_template', 'social', { rows }));
  }

  /** Loads the listed events again. */
  refresh(): void {
    const path = this.kind ? (`load_social_new/personal/${this.kind}` as const) : 'load_social_new/';
    this.refreshFrom(path, (answer) => this.list.show(answer, this.kind));
  }

  // --- actions of an entry

  act(tap: ViewEvent): void {
    // Links in the entry have handlers of their own.
    if ($(tap.target as Element).closest('a').length) return;
    const entry = this.entryOf(tap);
    if (!entry) return;
    if (isOver(entry)) this.viewProfile(entry);
    else if (entry.act) {
      const button = $(tap.currentTarget).find('.button');
      // The button waits for an answer. The entry around it still receives taps.
      if (button.is('.disabled')) return;
      ACTIONS[entry.type ?? '']?.run({ feed: this, entry, button, tap });
    }
  }

  viewAuthor(tap: ViewEvent): void {
    tap.stopPropagation();
    const entry = this.entryOf(tap);
    if (entry) this.viewProfile(entry);
  }

  /** Offers the author's profile, or that of the player in the button's id. */
  viewProfile({ u_id }: FeedEntry, button_id = `view_${u_id}`): void {
    openPanel('news_panel_view', 'NewsPanelView', (panel) => panel.render(), {
      options: { type: 'social', u_id, button_id, button_class: 'view-profile-action' },
    });
  }

  showFaction({ currentTarget }: ViewEvent): void {
    showFaction(currentTarget.dataset.factionid);
  }

  goToClan(): void {
    footer().navClan();
  }

  /** Marks the entry as used. */
  disableEntry(entry: FeedEntry): void {
    const place = this.entries.indexOf(entry);
    entry.act = { ...entry.act, disabled: true };
    const row = this.markup('social_feed_entry_template', 'social', rowOf(this, entry, place));
    this.$(`.feed-entry[data-place="${place}"]`).replaceWith(row);
  }

  /** Shows the result of an action for an ally. Links that help somebody use it, too. */
  parseResponse(action: AllyAction, answer: Result, alias?: string): void {
    const isRefused = refusalIn(answer) !== undefined;
    if (!isRefused) OrrinMobile.logAnalyticsEvent('social_feed', { action });
    showActionResult(isRefused ? 'Failure' : 'Success', action, { ...answer, alias });
  }

  private entryOf({ currentTarget }: ViewEvent): FeedEntry | undefined {
    return this.entries[Number($(currentTarget).closest('.feed-entry').data('place'))];
  }
}
