import $ from 'jquery';
import type { TemplateId } from '../../framework/names';
import { enterContext, load, OrrinMobile } from '../application';
import { faction, profileModal } from '../application/navigation/screens';
import type { ProfileAnswer } from '../profiles/answers';
import { PagedList, showFilter } from '../shell';
import { isEmpty, numberIn } from '../views/server-values';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { Board, BoardRow, BoardsAnswer } from './answers';
import { BOARD_KEYS, type BoardKey, boardNameOf, categoriesOf, columnsOf, FILTERS, pageIn, rowsIn } from './boards';
import { headVars, isOwn, rowVars } from './drawing';
import { cachePage, readCachedPage } from './page-cache';

/** Rows on a full page of the world's players. */
const WORLD_PAGE_SIZE = 30;
/** If the first page of friends has fewer rows than this, it is the only one. Other full pages are as long as the first. */
const MIN_FRIENDS_PAGE_SIZE = 25;

interface SortOrder {
  board: BoardKey;
  sort: string;
}

/** The leaderboards of friends, the world and guilds, and the memorial. */
@view<LeaderboardView>({
  events: {
    'click #leaderboard_header_back': 'goBack',
    'click #toggle_friends': 'showFriends',
    'click #toggle_world': 'showWorld',
    'click #toggle_faction': 'showFaction',
    'click #toggle_memorial': 'showMemorial',
    'click .sort_button': 'getSorted',
    'click #load-less-btn': 'getPrevPage',
    'click .user-profile-link': 'viewProfile',
  },
})
export class LeaderboardView extends ZEPView {
  /** The first page of every board and category. */
  private data: BoardsAnswer = {};
  private current_view: BoardKey = 'friends';
  /** The chosen category. */
  private key = '';
  private sort = '';
  private page = 1;
  private results_per_page = WORLD_PAGE_SIZE;

  private readonly rows = new PagedList(this, {
    list: '#leaderboard_rows',
    path: (page, { board, sort }: SortOrder) => {
      // The server expects no page number when an order is requested for the first time.
      const hasPage = page > 1 || (this.page > 1 && sort === this.sort);
      return `get_filter_leaderboard/${board}/${sort}${hasPage ? `/${page}` : ''}`;
    },
    cachedPage: (page, { board, sort }) => readCachedPage(board, sort, page),
    read: (board) => ({ rows: rowsIn(board), next: this.isFull(board) && pageIn(board) + 1 }),
    add: (rows, board) => this.renderSorted(rows, board),
    more: 'load-more-btn',
    replaces: true,
  });

  override render(board: BoardKey = 'friends'): void {
    load('get_leaderboard/', (answer) => this.postRender(answer, board));
  }

  goBack(): void {
    OrrinMobile.revertContext();
  }

  close(): void {
    this.$el.remove();
  }

  // --- boards

  showFriends(): void {
    this.showBoard('friends');
  }

  showWorld(): void {
    this.showBoard('world');
  }

  showFaction(): void {
    this.showBoard('faction');
  }

  showMemorial(): void {
    this.showBoard('memorial');
  }

  /** Shows another category. Its first page is already loaded. */
  renderFilter(key: string): void {
    this.key = key;
    const { current_view: board, data } = this;
    // The server may send an empty board as a list. The copy leaves out the list's own `sort` method.
    const first = { ...data[boardNameOf(board, key)] };
    const sort = first.sort || (columnsOf(board, key)[0]?.sort ?? '');
    $('#leaderboard_rows').empty();
    this.$('.ranking').scrollLeft(0);
    this.rows.show({ ...first, sort }, { board, sort });
  }

  // --- sorting and pages

  getSorted({ currentTarget }: ViewEvent): void {
    const { sort = '' } = currentTarget.dataset;
    this.rows.choose({ board: this.current_view, sort });
  }

  getPrevPage(): void {
    this.rows.showPage(this.page - 1);
  }

  // --- profiles

  viewProfile({ currentTarget }: ViewEvent): void {
    const { uid = '0' } = currentTarget.dataset;
    if (this.current_view === 'faction')
      load(`load_faction/${uid}`, (_, guild) => faction().render(guild), { expects: 'f_id' });
    else load(`view_profile/${uid}`, (_, answer) => this.renderUserProfile(answer), { expects: 'profile' });
  }

  private renderUserProfile(answer: ProfileAnswer): void {
    OrrinMobile.revertContext('leaderboard_view', true);
    profileModal().setUser(answer);
  }

  // --- drawing

  private postRender(answer: BoardsAnswer, board: BoardKey): void {
    this.data = answer;
    const boards = BOARD_KEYS.filter((board) => board !== 'memorial' || rowsIn(answer.memorial_all).length);
    const tabs = boards.map((board) => ({
      board,
      name: this.getText(board === 'faction' ? 'menu.faction' : `leaderboard.${board}`),
    }));
    this.$el.remove();
    this.setElement($(this.markup('leaderboard_view_template', 'leaderboard', { tabs })).prependTo('#game_container'));
    this.showBoard(board);
    enterContext(this, 'fullscreen', 'leaderboard_view', {
      revertable_targets: ['profile_modal_view', 'faction_view'],
      reopen: () => this.render(this.current_view),
    });
  }

  private showBoard(board: BoardKey): void {
    this.current_view = board;
    this.$('.tabs > a').removeClass('chosen').filter(`#toggle_${board}`).addClass('chosen');
    const memorial = board === 'memorial' && { src: this.data.memorial_img };
    this.$('#leaderboard_content').html(this.markup('leaderboard_board_template', 'leaderboard', { board, memorial }));
    const [first = '', ...others] = categoriesOf(board);
    if (others.length) this.setupFilter([first, ...others]);
    this.renderFilter(first);
  }

  private setupFilter(categories: string[]): void {
    showFilter({
      view_name: 'leaderboard',
      filter_div: 'leader_filter_container',
      bottom_position: 0,
      scroll_to: { target_id: '#leader_filter_container', scroll_id: '.ranking' },
      filter_item_list: categories.map((key) => ({
        key,
        name: this.getText(`filter_leaderboard.${FILTERS[key] ?? 'overall'}`),
      })),
      callback: (key) => this.renderFilter(String(key)),
    });
  }

  private isFull(board: Board): boolean {
    const { current_view, key, results_per_page } = this;
    if (!columnsOf(current_view, key)[0]?.sort) return false;
    const friendsPageSize = pageIn(board) === 1 ? MIN_FRIENDS_PAGE_SIZE : results_per_page;
    const count = numberIn(board.count) || rowsIn(board).length;
    return count >= (current_view === 'friends' ? friendsPageSize : WORLD_PAGE_SIZE);
  }

  /** Draws a page. `PagedList` has removed the last one. */
  private renderSorted(rows: readonly BoardRow[], board: Board): void {
    const { current_view, key } = this;
    const page = pageIn(board);
    this.page = page;
    this.sort = board.sort ?? '';
    if (page === 1) this.results_per_page = current_view === 'friends' ? rows.length : WORLD_PAGE_SIZE;
    if (board.count !== undefined) cachePage(board);

    const columns = columnsOf(current_view, key);
    const drawn = rowVars(this, columns, this.sort);
    const first = 1 + (page - 1) * this.results_per_page;
    const all = rows.map((row, index) => drawn(row, first + index));
    // The memorial is no competition and has no podium.
    const summit = page === 1 && current_view !== 'memorial' ? all.splice(0, 3) : [];
    // Add the player's own row below the list, unless the page already contains it.
    const { data } = board.self_rank ?? {};
    const own = current_view !== 'faction' && !rows.some(isOwn) && !isEmpty(data) && data;
    this.$('.ranking-table').css('--columns', columns.length);
    const vars = {
      heads: headVars(this, columns, this.sort),
      summit,
      arrives: !OrrinMobile.shouldDisableAnimations(),
      rows: all,
      is_empty: !rows.length,
    };
    this.drawPart('#leaderboard_summit', 'leaderboard_summit_template', vars);
    this.drawPart('#leaderboard_heads', 'leaderboard_heads_template', vars);
    this.drawPart('#leaderboard_rows', 'leaderboard_rows_template', vars);
    this.drawPart(`#player_rank_${current_view}`, 'leaderboard_rows_template', {
      rows: own ? [drawn({ ...own, self: true })] : [],
    });
    this.$('#load-less-btn').toggleClass('hide', page === 1);
    this.$('.ranking').scrollTop(0);
  }

  private drawPart(part: string, template: TemplateId, vars: object): void {
    this.$(part).html(this.markup(template, 'leaderboard', vars));
  }
}
