import $ from 'jquery';
import type { TemplateId } from '../../framework/names';
import { enterContext, load, OrrinMobile } from '../application';
import { faction, profileModal } from '../application/navigation/screens';
import type { ProfileAnswer } from '../profiles/answers';
import { PagedList, showFilter } from '../shell';
import { isEmpty, numberIn } from '../views/server-values';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { Board, BoardRow, BoardsAnswer } from './answers';
import { BOARD_KEYS, type BoardKey, categoriesOf, columnsOf, FILTERS, nameOf, pageIn, rowsIn } from './boards';
import { headsOf, isOwn, ranked } from './drawing';
import { keepPage, keptPage } from './kept-pages';

/** On a page of the world. Friends have as many as the first page of an order has, but no fewer than these. */
const ROWS = 30;
const FEWEST = 25;

interface Order {
  board: BoardKey;
  sort: string;
}

/** Who is ahead: among friends, in the world, the guilds; and those who have departed. */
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
  /** The category. */
  private key = '';
  private sort = '';
  private page = 1;
  private results_per_page = ROWS;

  private readonly rows = new PagedList(this, {
    list: '#leaderboard_rows',
    path: (page, { board, sort }: Order) => {
      // Only the first look at an order does without a page.
      const isTurned = page > 1 || (this.page > 1 && sort === this.sort);
      return `get_filter_leaderboard/${board}/${sort}${isTurned ? `/${page}` : ''}`;
    },
    cachedPage: (page, { board, sort }) => keptPage(board, sort, page),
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

  // --- which board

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

  /** The first page of another category has come with the boards. */
  renderFilter(key: string): void {
    this.key = key;
    const { current_view: board, data } = this;
    // The server may send an empty board as a list. The copy leaves out the list's own `sort` method.
    const first = { ...data[nameOf(board, key)] };
    const sort = first.sort || (columnsOf(board, key)[0]?.sort ?? '');
    $('#leaderboard_rows').empty();
    this.$('.ranking').scrollLeft(0);
    this.rows.show({ ...first, sort }, { board, sort });
  }

  // --- another order, another page

  getSorted({ currentTarget }: ViewEvent): void {
    const { sort = '' } = currentTarget.dataset;
    this.rows.choose({ board: this.current_view, sort });
  }

  getPrevPage(): void {
    this.rows.showPage(this.page - 1);
  }

  // --- who it is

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
    const [usual = '', ...others] = categoriesOf(board);
    if (others.length) this.setupFilter([usual, ...others]);
    this.renderFilter(usual);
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
    const ofFriends = pageIn(board) === 1 ? FEWEST : results_per_page;
    const count = numberIn(board.count) || rowsIn(board).length;
    return count >= (current_view === 'friends' ? ofFriends : ROWS);
  }

  /** The list is empty by now. */
  private renderSorted(rows: readonly BoardRow[], board: Board): void {
    const { current_view, key } = this;
    const page = pageIn(board);
    this.page = page;
    this.sort = board.sort ?? '';
    if (page === 1) this.results_per_page = current_view === 'friends' ? rows.length : ROWS;
    if (board.count !== undefined) keepPage(board);

    const columns = columnsOf(current_view, key);
    const drawn = ranked(this, columns, this.sort);
    const first = 1 + (page - 1) * this.results_per_page;
    const all = rows.map((row, index) => drawn(row, first + index));
    // Who has departed is nobody's rival.
    const summit = page === 1 && current_view !== 'memorial' ? all.splice(0, 3) : [];
    // The player's own row stands here once.
    const { data } = board.self_rank ?? {};
    const own = current_view !== 'faction' && !rows.some(isOwn) && !isEmpty(data) && data;
    this.$('.ranking-table').css('--columns', columns.length);
    const vars = {
      heads: headsOf(this, columns, this.sort),
      summit,
      arrives: !OrrinMobile.shouldDisableAnimations(),
      rows: all,
      is_empty: !rows.length,
    };
    this.fill('#leaderboard_summit', 'leaderboard_summit_template', vars);
    this.fill('#leaderboard_heads', 'leaderboard_heads_template', vars);
    this.fill('#leaderboard_rows', 'leaderboard_rows_template', vars);
    this.fill(`#player_rank_${current_view}`, 'leaderboard_rows_template', {
      rows: own ? [drawn({ ...own, self: true })] : [],
    });
    this.$('#load-less-btn').toggleClass('hide', page === 1);
    this.$('.ranking').scrollTop(0);
  }

  private fill(part: string, template: TemplateId, vars: object): void {
    this.$(part).html(this.markup(template, 'leaderboard', vars));
  }
}
