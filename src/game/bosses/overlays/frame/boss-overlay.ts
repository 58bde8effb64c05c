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

/** Base of the overlays over a battle. They show the boss, tabs, and the profiles of players. */
@view<BossOverlay>({ events: { 'click .bb_profile': 'viewProfile' } })
export abstract class BossOverlay extends ZEPView<BossModel> {
  /** Draws the overlay in place of an open one. Going back closes it without a request. */
  protected drawOverlay(
    context: Context,
    boss: BossBattleData,
    tabs: OverlayTab[],
    content_html: Markup | '' = '',
  ): void {
    $('#boss_battle_overlay').remove();
    const { name, lvl, src, src_lg } = boss;
    const vars = { boss: { name, lvl, picture: src_lg || src }, tabs, content_html };
    this.setElement($(this.framework.html('boss_activity_overlay_template', vars)));
    this.$el.prependTo('#game_container');
    enterContext(this, 'fullscreen', context, {
      dont_trigger_outgoing_cb: true,
      prevent_redirect: true,
      // Other screens close the overlay, so going back from them leads to the battle.
      revertable_targets: ['rewards_modal_view', 'gamer_point_view'],
    });
  }

  protected markTab(type: string): void {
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
