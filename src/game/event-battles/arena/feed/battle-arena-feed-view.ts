import { OrrinMobile } from '../../../application';
import { loadInto } from '../../../shell';
import { flagIn } from '../../../views/server-values';
import type { WarMessage } from '../../answers';
import { BaseWarsFeedView } from '../../family/feed/base-wars-feed-view';
import { leaderboardRowsOf } from '../../family/feed/board';

export class BattleArenaFeedView extends BaseWarsFeedView {
  protected override readonly has_tabs = false;
  protected override readonly entryTemplate = 'battle_arena_feed_words_template';

  protected override entry(message: WarMessage): object {
    return { ...super.entry(message), won: flagIn(message.win) };
  }

  protected renderLeaderboard(): void {
    const { show_last } = this;
    loadInto(this, '#battle_arena_feed_content', 'get_battle_arena_leaderboard/', ({ groups, active }) => {
      const rows = leaderboardRowsOf(groups).map((row) => ({
        ...row,
        war_points: OrrinMobile.commaSplitNumber(row.war_points),
        last: show_last,
      }));
      const vars = { rows, formatted_date: this.dateOf(show_last), active: flagIn(active) };
      this.showBoard(this.warMarkup('battle_arena_leaderboard_entry_template', vars));
    });
  }
}
