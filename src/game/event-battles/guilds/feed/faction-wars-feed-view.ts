import { formatFull } from '../../../application/formatting/number-formats';
import { loadInto, showFilter } from '../../../shell';
import { isEmpty } from '../../../views/server-values';
import type { Ranked } from '../../answers';
import { BaseWarsFeedView } from '../../family/feed/base-wars-feed-view';
import { leaderboardRowsOf } from '../../family/feed/board';
import { boardOptions, pathOf } from '../boards';

/** Feed and leaderboards, one for all guilds and one for each division. */
export class FactionWarsFeedView extends BaseWarsFeedView {
  protected renderLeaderboard(): void {
    const formatted_date = this.dateOf(this.show_last);
    this.showBoard(this.warMarkup('faction_wars_leaderboard_template', { formatted_date }));
    showFilter({
      view_name: 'faction_wars_feed',
      filter_div: 'faction_wars_leaderboard_filter_container',
      filter_item_list: boardOptions('overall_0'),
      callback: (board) => this.renderFilter(board),
    });
    this.renderFilter('overall_0');
  }

  /** Loads a leaderboard. Before the first war there is none, so it stays empty without a request. */
  private renderFilter(board: unknown): void {
    const { war_ts } = this;
    const list = '#faction_wars_leaderboard_content';
    const draw = ({ logged_in_group: own, groups }: { logged_in_group?: Ranked; groups?: Ranked[] }) => {
      const ownRow = isEmpty(own) ? [] : [{ ...own, own: true }];
      const rows = [...ownRow, ...leaderboardRowsOf(groups)].map((row) => this.row(row));
      this.$(list).html(this.warMarkup('faction_wars_leaderboard_rows_template', { rows }));
    };
    if (war_ts) loadInto(this, list, `get_faction_war_leaderboard/${war_ts}/1/${pathOf(board)}`, draw);
    else draw({});
  }

  private row(row: Ranked): object {
    const points = formatFull(row.war_points);
    return { ...row, war_points: `${points} ${this.getText('faction_wars.wp')}`, last: this.show_last };
  }
}
