import { type ViewEvent, view } from '../../../views/zep-view';
import { type BossBattleData, themeOf } from '../../record';
import { BossOverlay } from '../frame/boss-overlay';
import { rankedBy } from './leaders';

/** Overlay with the participants of a battle, ranked by damage, heals and actions. */
@view<BossBattleLeaderBoardView>({
  events: { 'click #boss_leaders_most_damage, #boss_leaders_most_heals, #boss_leaders_total_attacks': 'showBoard' },
})
export class BossBattleLeaderBoardView extends BossOverlay {
  override render(boss: BossBattleData): void {
    const { type } = boss;
    const theme = themeOf(boss);
    const text = (key: 'damage' | 'heals' | 'actions' | 'dmg' | 'health') => this.getText(`boss_leaders.${key}`);
    const boards = (
      [
        ['most_damage', 'dam', 'ember', theme.leader_dmg || text('damage'), theme.dmg_abbr || text('dmg')],
        ['most_heals', 'heal', 'moss', theme.leader_heal || text('heals'), theme.heal_abbr || text('health')],
        ['total_attacks', 'num_att', 'frost', text('actions'), ''],
      ] as const
    )
      .filter(([, by]) => by !== 'heal' || type === 'raid')
      .map(([type, by, colour, name, unit]) => ({ type, colour, name, unit, leaders: rankedBy(boss, by) }));

    const tabs = boards.map(({ type, name }) => ({ type, name, id: `boss_leaders_${type}` }));
    const content = this.markup('boss_leaders_template', 'boss_leaders', { boards });
    this.drawOverlay('boss_battle_leader_view', boss, tabs, content);
    this.show('most_damage');
  }

  showBoard({ currentTarget }: ViewEvent): void {
    this.show(currentTarget.dataset.type ?? '');
  }

  private show(type: string): void {
    this.markTab(type);
    for (const board of this.$('.leaders').get()) {
      board.classList.toggle('hide', board.id !== `boss_${type}_leaderboard`);
    }
  }
}
