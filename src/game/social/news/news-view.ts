import $ from 'jquery';
import { enterContext, load } from '../../application';
import type { CountName, Envelope } from '../../application/answers';
import { footer, header, screen, socialFeed } from '../../application/navigation/screens';
import { showLinkRewards } from '../../cards/rewards/link-rewards';
import { type Amount, gainsOf, safeMarkup, showPlayer, showRefusal } from '../../shell';
import { askInBackground } from '../../views/requests';
import { flagIn, isEmpty, listOf, numberIn } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { ActionResult, FeedAnswer, HistoryAnswer, PostsAnswer } from './answers';

const history = screen('game_activity_view', 'GameActivityView');
const posts = screen('game_news_view', 'GameNewsView');

/** For each tab: its title, the count of its new entries, and the form that marks them as read. */
const TABS = {
  activity: { text: 'news.feed_tab', count: 'history_count', read: { key: 'history', view: 'history' } },
  social: { text: 'news.social_tab', count: 'feed_count', read: { key: 'feed', view: 'social' } },
  news: { text: 'news.news_tab', count: 'updates_count', read: { key: 'updates', view: 'news' } },
} as const satisfies Record<string, { text: string; count: CountName; read: object }>;
type Tab = keyof typeof TABS;
const NAMES = Object.keys(TABS) as Tab[];

/** The news screen, with tabs for the player's history, the feed of the allies and posts about the game. */
@view<NewsView>({
  events: {
    'click .home-show-activity': 'loadActivity',
    'click .home-show-social': 'loadSocial',
    'click .home-show-news': 'loadNews',
    'click .home-response-close': 'closeResponse',
    'click .home-arm-action': 'showProfile',
    'click .home-view-profile-action': 'viewProfile',
  },
})
export class NewsView extends ZEPView {
  override render(answer: FeedAnswer & HistoryAnswer): void {
    // An empty feed may be null, so check only whether the field exists.
    if ('social' in answer) this.showSocial(answer);
    else this.showActivity(answer);
    showLinkRewards(answer);
  }

  loadActivity(): void {
    load('load_news_new/', (answer) => this.showActivity(answer), {
      // A refusal with a history is the result of an earlier action. Show both.
      refused: (msg, answer) => (answer?.activity ? this.showActivity(answer) : showRefusal(msg)),
    });
  }

  loadSocial(): void {
    load('load_social_new/', (answer) => this.showSocial(answer));
  }

  loadNews(): void {
    load('load_all_news/', (answer) => this.showNews(answer));
  }

  showActivity(answer: HistoryAnswer): void {
    this.open('activity', answer, () => history().render(answer));
    if (!isEmpty(answer.response)) this.showResponse(answer.response);
    // Without `reopen`, going back would open the feed.
    enterContext(this, 'inline', 'news_view', { reopen: () => this.loadActivity() });
  }

  showSocial(answer: FeedAnswer): void {
    this.open('social', answer, () => socialFeed().render(answer));
    enterContext(this, 'inline', 'news_view');
  }

  showNews(answer: PostsAnswer): void {
    this.open('news', answer, () => posts().render(answer));
    enterContext(this, 'inline', 'game_news_view');
  }

  // --- the result of an earlier action

  closeResponse(): void {
    this.$('#home_response').addClass('hide').empty();
  }

  showProfile(): void {
    footer().navArming();
  }

  viewProfile({ currentTarget }: ViewEvent): void {
    const [, id] = currentTarget.id.split('_');
    if (id) showPlayer(id);
  }

  private showResponse({ msg, action, inv_out, ...changes }: ActionResult): void {
    const vars = {
      colour: flagIn(changes.txn) ? 'moss' : 'ember',
      msg_html: safeMarkup(msg),
      gains: this.changesIn(changes),
      items: listOf(inv_out),
      action,
    };
    this.$('#home_response')
      .removeClass('hide')
      .html(this.markup('home_response_template', 'home_response', vars));
  }

  private changesIn({ hp, dam, xp, cash, energy, stamina }: ActionResult): Amount[] {
    return gainsOf(
      ['health', -numberIn(hp)],
      ['other', dam, this.getText('home_response.dealt')],
      ['coin', cash],
      ['other', xp, this.getText('header.xp')],
      ['energy', energy],
      ['stamina', stamina],
    );
  }

  // --- drawing the tabs

  private open(shown: Tab, { notifications }: Envelope, draw: () => void): void {
    const tabs = NAMES.map((tab) => ({
      tab,
      name: this.getText(TABS[tab].text),
      chosen: tab === shown,
      // Entries of the open tab count as read.
      count: tab !== shown && Math.max(0, numberIn(notifications?.[TABS[tab].count])),
    }));
    header().setTitle(this.getText('header.news'));
    $('#game_content').html(this.markup('news_template', 'news', { tabs }));
    this.setElement($('#news'));
    draw();
    askInBackground('clear_news_count', { data: TABS[shown].read, dont_track: true });
  }
}
