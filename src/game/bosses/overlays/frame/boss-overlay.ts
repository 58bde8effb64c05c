import $ from 'jquery';
import type { Markup } from '../../../../framework/names';
import { enterContext } from '../../../application';
import type { Context } from '../../../application/navigation/contexts';
import { profileModal } from '../../../application/navigation/screens';
import { type ViewEvent, view, ZEPView } from '../../../views/zep-view';
import type { BossModel } from '../../boss-model';
import type { BossBattleData } from '../../record';

interface OverlayTab {
  type: string;
  id: string;
  name: string;
}

/** What lies over a battle, which goes on below: the boss on top, tabs, and profiles in place. */
@view<BossOverlay>({ events: { 'click .bb_profile': 'viewProfile' } })
export abstract class BossOverlay extends ZEPView<BossModel> {
  /** In place of the overlay that is there. The way back takes it off, and loads nothing. */
  protected cover(context: Context, boss: BossBattleData, tabs: OverlayTab[], content_html: Markup | '' = ''): void {
    $('#boss_battle_overlay').remove();
    const { name, lvl, src, src_lg } = boss;
    const vars = { boss: { name, lvl, picture: src_lg || src }, tabs, content_html };
    this.setElement($(this.framework.html('boss_activity_overlay_template', vars)));
    this.$el.prependTo('#game_container');
    enterContext(this, 'fullscreen', context, {
      dont_trigger_outgoing_cb: true,
      prevent_redirect: true,
      // From other screens the way back leads past it: it is gone by then.
      revertable_targets: ['rewards_modal_view', 'gamer_point_view'],
    });
  }

  protected choose(type: string): void {
    for (const tab of this.$('.tabs > *').get()) tab.classList.toggle('chosen', tab.dataset.type === type);
  }

  close(): void {
    this.$el.remove();
  }

  viewProfile({ currentTarget }: ViewEvent): void {
    this.ask(
      `view_profile/${currentTarget.dataset.uid}`,
      (_profile, answer) => profileModal().showWithin('boss', answer),
      { place: 'profile', expects: 'profile' },
    );
  }
}
