import { OrrinMobile } from '../../../application';
import { view } from '../../../views/zep-view';
import { BaseWarsChooser, type ChooserTexts } from '../../family/chooser/base-wars-chooser';

/** Stamina chooser with an explanation of the kill shot. */
@view<BattleArenaChooserView>({ events: { 'click .battle_arena_post': 'showForumPost' } })
export class BattleArenaChooserView extends BaseWarsChooser {
  protected texts(): ChooserTexts {
    const { min, max } = this.framework.config('battle_arena.stamina');
    const textOf = (key: 'cost' | 'to' | 'stamina') => this.getText(`battle_arena.${key}`);
    return {
      title: this.getText('battle_arena.arena_attack'),
      costs: [`${textOf('cost')} ${min} ${textOf('to')} ${max} ${textOf('stamina')}`],
      question: this.getText('battle_arena.max_st_to_use'),
      done: this.getText('battle_arena.close'),
      more_html: this.warMarkup('battle_arena_kill_shot_template'),
    };
  }

  showForumPost(): void {
    const post = this.framework.config('battle_arena.forum_post');
    if (post) OrrinMobile.framework.openWebPage(post);
  }
}
