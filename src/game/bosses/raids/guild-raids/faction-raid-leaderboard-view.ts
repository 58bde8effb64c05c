import $ from 'jquery';
import { enterContext } from '../../../application';
import { showRaids } from '../../../application/navigation/router-shortcuts';
import { header } from '../../../application/navigation/screens';
import { PagedList } from '../../../shell';
import { view, ZEPView } from '../../../views/zep-view';
import type { FactionRaidLeaderboardPage } from './answers';
import { ownOf, pageOf } from './ranks';

const LIST = '#faction_raid_leaderboard_content > .guild-ranks';

/** Leaderboard of all guilds by the number of raid bosses that they have killed. */
@view<FactionRaidLeaderboardView>({
  events: {
    'click #bb_back_to_raid_list_button': 'showRaidlist',
  },
})
export class FactionRaidLeaderboardView extends ZEPView {
  private readonly guilds = new PagedList(this, {
    list: LIST,
    path: (page) => `get_faction_raids_leaderboard/${page}`,
    read: pageOf,
    add: (ranks) => $(LIST).append(this.markup('guild_leaderboard_rows_template', 'guild_raids', { ranks })),
    more: 'bb_faction_raid_leaderboard_load_more',
  });

  override render(page: FactionRaidLeaderboardPage): void {
    header().setTitle(this.getText('guild_raids.leaderboard'), true);
    $('#game_content').html(this.markup('guild_leaderboard_template', 'guild_raids', { own: ownOf(page) }));
    this.setElement($('#faction_raid_leaderboard_content'));
    this.guilds.show(page);
    enterContext(this, 'inline', 'faction_raid_leaderboard_view');
  }

  showRaidlist(): void {
    showRaids();
  }
}
