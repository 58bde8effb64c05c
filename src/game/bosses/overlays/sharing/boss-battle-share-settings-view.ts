import { chooseAmount } from '../../../shell';
import { flagIn, numberIn } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { BossModel } from '../../boss-model';
import { BossOverlay } from '../frame/boss-overlay';
import { switchPublic } from './public-switch';

const STEP = 100;

/** Settings of the player's own battle: whether strangers may join, and how much damage helpers may do. */
@view<BossBattleShareSettingsView>({
  events: { 'change #bb_public_share_toggle': 'togglePublicShare', 'click #bb_boss_save_helper_dmg': 'saveHelperDmg' },
})
export class BossBattleShareSettingsView extends BossOverlay {
  override render(model: BossModel): void {
    this.model = model;
    const { hlp_dmg } = model.attributes;
    const vars = { public_switch: { id: 'bb_public_share_toggle' }, has_limit: Boolean(hlp_dmg) };
    const content = this.markup('boss_share_settings_template', ['share_panel', 'invite'], vars);
    this.drawOverlay('boss_share_settings_view', model.attributes, [], content);
    this.showPublic();
    if (!hlp_dmg) return;
    chooseAmount(this.$('#boss_helper_dmg'), {
      value: numberIn(hlp_dmg.current_helper_dmg),
      min: numberIn(hlp_dmg.min_helper_dmg),
      max: numberIn(hlp_dmg.max_helper_dmg),
      step: STEP,
      onChange: (current_helper_dmg) => this.changeLimit({ ...hlp_dmg, current_helper_dmg }),
      ids: { less: 'bb_boss_reduce_helper_dmg', more: 'bb_boss_increase_helper_dmg' },
    });
  }

  togglePublicShare(tap: ViewEvent): void {
    switchPublic(this, tap, this.model, this.model.get('id') ?? 0, () => this.showPublic());
  }

  private showPublic(): void {
    this.$('#bb_public_share_toggle').prop('checked', flagIn(this.model.get('pub')) ?? false);
  }

  /** Saves the limit. The button shows a check mark until the limit changes again. */
  saveHelperDmg(tap: ViewEvent): void {
    const { id, hlp_dmg } = this.model.attributes;
    this.transact(tap, `set_max_helper_dmg/${id}/${hlp_dmg?.current_helper_dmg}`, {
      // An empty answer means success.
      expects: () => true,
      draw: () => this.$('#boss_helper_dmg_saved').toggleClass('hide', hlp_dmg !== this.model.get('hlp_dmg')),
      refresh: 'nothing',
    });
  }

  private changeLimit(hlp_dmg: BossModel['attributes']['hlp_dmg']): void {
    this.model.set({ hlp_dmg });
    this.$('#boss_helper_dmg_saved').addClass('hide');
  }
}
