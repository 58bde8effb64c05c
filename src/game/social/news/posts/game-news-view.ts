/*
 * Draws a filter and a paged list of posts, and opens the links in them. `render` first puts the
 * frame in the page, then the filter, and last hands the answer it was given to `posts`. Choosing
 * a kind in the filter goes to the same list, which takes rows from an answer with `read` and
 * draws them through `addPosts`.
 */
import $ from 'jquery';
import { PagedList, safeMarkup, showFilter } from '../../../shell';
import { listOf } from '../../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import { ageOf } from '../age';
import type { PostsAnswer } from '../answers';
import { linkify } from './linkify';

/** Kinds of posts. The requests have the same names. */
const KINDS = ['all_news', 'mobile_news', 'game_news'] as const;
type Kind = (typeof KINDS)[number];

type Post = NonNullable<PostsAnswer['posts']>[number];

/** Lists posts about the game. */
@view<GameNewsView>({ events: { 'click .news-link': 'clickLink' } })
export class GameNewsView extends ZEPView {
  private readonly posts = new PagedList(this, {
    list: '#game_news_list',
    // The kind becomes part of the path and the page is left out: 'mobile_news' asks for
    // `load_mobile_news/`.
    path: (_page, kind: Kind) => `load_${kind}/` as const,
    read: ({ posts }) => ({ rows: listOf(posts) }),
    add: (posts) => this.addPosts(posts),
    empty: this.getText('filter_game_news.none'),
  });

  override render(answer: PostsAnswer): void {
    this.setElement($('#news_collection'));
    this.$el.html(this.framework.html('game_news_template'));
    this.setupFilter();
    // The answer is shown under 'all_news', so callers have to pass posts of that kind.
    this.posts.show(answer, 'all_news');
  }

  clickLink({ currentTarget }: ViewEvent): void {
    const { link } = currentTarget.dataset;
    if (link) this.framework.openWebPage(link);
  }

  private setupFilter(): void {
    showFilter({
      view_name: 'game_news',
      filter_div: 'game_news_filter_container',
      filter_item_list: KINDS.map((key) => ({ key, name: this.getText(`filter_game_news.${key}_title`) })),
      callback: (key) => this.posts.choose(key as Kind),
    });
  }

  private addPosts(posts: readonly Post[]): void {
    // Only the message goes through `linkify`, which sets the class and the `data-link` that
    // `clickLink` relies on.
    const vars = posts.map(({ title, msg, ts }) => ({
      title_html: safeMarkup(title),
      msg_html: linkify(msg),
      age: ageOf(ts),
    }));
    $('#game_news_list').append(this.framework.html('game_news_posts_template', { posts: vars }));
  }
}
