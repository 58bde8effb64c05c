import $ from 'jquery';
import { enter, load, Router } from '../../../application';
import { header } from '../../../application/navigation/screens';
import { isRefused } from '../../../shell';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import type { FactionRaidLeaderboardPage } from './answers';
import { pageOf } from './ranks';

/** All guilds by the raid bosses that they have killed. */
@view<FactionRaidLeaderboardView>({
  events: {
    'click #bb_faction_raid_leaderboard_load_more': 'loadMore',
    'click #bb_back_to_raid_list_button': 'showRaidlist',
  },
})
export class FactionRaidLeaderboardView extends ZEPView {
  override render(page: FactionRaidLeaderboardPage): void {
    if (isRefused(page)) return;
    header().setTitle(this.getText('guild_raids.leaderboard'), true);
    $('#game_content').html(this.markup('guild_leaderboard_template', 'guild_raids', pageOf(page)));
    this.setElement($('#faction_raid_leaderboard_content'));
    enter(this, 'inline', 'faction_raid_leaderboard_view');
  }

  /** The button goes when there is more. */
  loadMore({ currentTarget }: ViewEvent): void {
    this.ask(`get_faction_raids_leaderboard/${currentTarget.dataset.next}`, (page) => {
      if (!isRefused(page) && currentTarget.isConnected) {
        $(currentTarget).replaceWith(this.markup('guild_leaderboard_rows_template', 'guild_raids', pageOf(page)));
      }
    });
  }

  showRaidlist(): void {
    load('load_bosses_new/raid', Router.redirect);
  }
}
