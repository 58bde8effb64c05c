import { fillFrom } from '../../../shell';
import { BaseWarsFeedView } from '../../family/feed/base-wars-feed-view';
import { rowsOf } from '../../family/feed/board';

export class BattleArenaFeedView extends BaseWarsFeedView {
  protected override readonly has_tabs = false;

  protected renderLeaderboard(): void {
    fillFrom(this, '#battle_arena_feed_content', 'get_battle_arena_leaderboard/', ({ groups }) => {
      const rows = rowsOf(groups).map((row) => ({ ...row, last: this.show_last }));
      this.showBoard(this.draw('battle_arena_leaderboard_entry_template', { rows }));
    });
  }
}
