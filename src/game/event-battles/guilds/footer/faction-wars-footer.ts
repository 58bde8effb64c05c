import { view } from '../../../views/zep-view';
import { BaseWarsFooter, type Tab } from '../../family/footer/base-wars-footer';

@view<FactionWarsFooter>({
  events: {
    'click #bb_faction_war_feed': 'launchFeed',
    'click #bb_faction_war_feed_leader': 'launchLeaderboard',
    'click #bb_faction_war_attack': 'launchAttackChooser',
    'click #faction_war_armada': 'launchProfile',
    'click #faction_war_help': 'launchHelp',
  },
})
export class FactionWarsFooter extends BaseWarsFooter {
  protected readonly powerButtonId = 'bb_faction_war_attack';

  protected tabs(): [Tab, Tab, Tab, Tab] {
    return [
      { id: 'bb_faction_war_feed', icon: 'icon-news', text: this.getText('faction_wars.feed') },
      { id: 'bb_faction_war_feed_leader', icon: 'icon-award', text: this.getText('faction_wars.leaders') },
      { id: 'faction_war_armada', icon: 'icon-guild', text: this.getText('faction_wars.faction') },
      { id: 'faction_war_help', icon: 'icon-help', text: this.getText('faction_wars.help') },
    ];
  }
}
