import { view } from '../../../views/zep-view';
import { BaseWarsFooter, type Tab } from '../../family/footer/base-wars-footer';

/** Fighters have a button for the defensive stance. Other players get the leaderboard instead. */
@view<BattleArenaFooter>({
  events: {
    'click #bb_battle_arena_feed': 'launchFeed',
    'click .bb_battle_arena_feed_leader': 'launchLeaderboard',
    'click .bb_battle_arena_defence': 'launchDefenceChooser',
    'click #bb_battle_arena_attack': 'launchAttackChooser',
    'click #battle_arena_profile': 'launchProfile',
    'click #battle_arena_help': 'launchHelp',
  },
})
export class BattleArenaFooter extends BaseWarsFooter {
  protected readonly powerButtonId = 'bb_battle_arena_attack';

  protected tabs(): [Tab, Tab, Tab, Tab] {
    const variable = this.parent.isFighting
      ? { icon: 'icon-shield', class: 'bb_battle_arena_defence', text: this.getText('battle_arena.defense') }
      : { icon: 'icon-award', class: 'bb_battle_arena_feed_leader', text: this.getText('battle_arena.leaders') };
    return [
      { id: 'bb_battle_arena_feed', icon: 'icon-news', text: this.getText('battle_arena.feed') },
      { id: 'bb_battle_arena_variable_bttn', ...variable },
      { id: 'battle_arena_profile', icon: 'icon-profile', text: this.getText('battle_arena.profile') },
      { id: 'battle_arena_help', icon: 'icon-help', text: this.getText('battle_arena.help') },
    ];
  }

  launchDefenceChooser(): void {
    if (this.parent.isFighting) this.framework.notify('render_defense_chooser', 'battle_arena');
  }
}
