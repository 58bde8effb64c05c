import { battlePass } from '../../../application/navigation/screens';
import { ZEPLanguage } from '../../../plugins';
import { BottomPanelView } from '../../../shell';
import { view } from '../../../views/zep-view';
import type { VanityGroup } from '../../answers';

/** The panel that explains how to get items of a kind. */
@view<VanityInfoPanelView>({ events: { 'click .bb_bp_rewards_view': 'showBattlePassRewardsView' } })
export class VanityInfoPanelView extends BottomPanelView {
  override render(group: VanityGroup, battle_pass_enabled: boolean): void {
    const section = `profile_vanity_info_${group}` as const;
    const texts = ZEPLanguage.getDictionary(section);
    const rewards = battle_pass_enabled && 'view_bp_rewards' in texts && texts.view_bp_rewards;
    this.drawContent(this.markup('vanity_info_panel_template', section, { rewards }));
  }

  showBattlePassRewardsView(): void {
    this.close();
    battlePass().showRewards();
  }
}
