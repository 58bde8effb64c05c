import { type ViewEvent, view } from '../../../plugins/zep-view';
import type { BossBattleData } from '../../record';
import { BossOverlay } from '../frame/boss-overlay';
import { rank } from './leaders';

/** Who did most in a battle, as its record tells it. */
@view<BossBattleLeaderBoardView>({
  events: { 'click #boss_leaders_most_damage, #boss_leaders_most_heals, #boss_leaders_total_attacks': 'showBoard' },
})
export class BossBattleLeaderBoardView extends BossOverlay {
  override render(boss: BossBattleData): void {
    const { type, theme_lang = {} } = boss;
    const text = (key: 'damage' | 'heals' | 'actions' | 'dmg' | 'health') => this.getText(`boss_leaders.${key}`);
    const damage = {
      type: 'most_damage',
      name: theme_lang.leader_dmg || text('damage'),
      unit: theme_lang.dmg_abbr || text('dmg'),
      colour: 'ember',
      leaders: rank(boss, 'dam'),
    };
    const heals = {
      type: 'most_heals',
      name: theme_lang.leader_heal || text('heals'),
      unit: theme_lang.heal_abbr || text('health'),
      colour: 'moss',
      leaders: rank(boss, 'heal'),
    };
    const actions = { type: 'total_attacks', name: text('actions'), colour: 'frost', leaders: rank(boss, 'num_att') };
    const boards = type === 'raid' ? [damage, heals, actions] : [damage, actions];

    const tabs = boards.map((board) => ({ ...board, id: `boss_leaders_${board.type}` }));
    const content = this.markup('boss_leaders_template', 'boss_leaders', { boards });
    this.cover('boss_battle_leader_view', boss, tabs, content);
    this.show(damage.type);
  }

  showBoard({ currentTarget }: ViewEvent): void {
    this.show(currentTarget.dataset.type ?? '');
  }

  private show(type: string): void {
    this.choose(type);
    for (const board of this.$('.leaders').get()) {
      board.classList.toggle('hide', board.id !== `boss_${type}_leaderboard`);
    }
  }
}
