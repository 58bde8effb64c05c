import type { VarsOf } from '../../../framework/names';
import { goals, header, home, more } from '../../application/navigation/screens';
import type { Feature } from '../../config/locked-features';
import { view } from '../../views/zep-view';
import { BottomPanelView, openPanel } from '../panels';
import type { BottomPanelOptions } from '../panels/bottom-panel-view';

/** Data for the explanation of a locked or new feature. */
export interface GatedInfo {
  /** Key of the feature. */
  info_id: string;
  unlock_lvl?: number;
  /** Whether the feature is unlocked and still new to the player. */
  unlocked: boolean;
}

export function showGatedInfo(options: GatedInfo): void {
  const key = 'gated_features_info_panel_view';
  openPanel(key, 'GatedFeaturesInfoPanelView', (panel) => panel.render(), { options });
}

const OPEN_FEATURE: Partial<Record<string, () => void>> = {
  faction: () => home().showFaction(),
  inventory: () => home().showInventory(),
  boss: () => home().showBosses(),
  mob: () => home().showSquad(),
  challenges: () => home().showMinigames(),
  rivals: () => home().showRival(),
  hitlist: () => home().showHitlist(),
  gifts: () => home().showGift(),
  boosts: () => home().showBoosts(),
  battle_royale: () => home().showBattleRoyale(),
  chat: () => more().menuChat(),
  messages: () => more().menuMessages(),
  bank: () => more().menuBank(),
  discord: () => more().menuDiscord(),
  quests: () => goals().showDaiyQuests(),
  gamer_points: () => goals().showGPModal(),
  alert: () => header().gameAlerts(),
} satisfies Partial<Record<Feature, () => void>>;

/** Explains a locked feature and names the level that unlocks it. For a new feature, its button opens it. */
@view<GatedFeaturesInfoPanelView>({ events: { 'click .bb_close_panel': 'continueToFeature' } })
export class GatedFeaturesInfoPanelView extends BottomPanelView {
  info_id: string | false = false;
  unlock_lvl?: number;
  unlocked = false;

  override postInit({ parent_view, ...info }: BottomPanelOptions & Partial<GatedInfo>): void {
    super.postInit({ parent_view });
    Object.assign(this, info);
  }

  override render(): void {
    const { info_id } = this;
    if (info_id)
      this.drawContent(
        this.markup('gated_info_panel_template', 'gated_features_info', this.buildTemplateVars(info_id)),
      );
    else this.close();
  }

  override close(): void {
    super.close();
    this.info_id = false;
    // Lets the button be tapped again.
    const gates = this.framework.fetchView('gated_features_view');
    if (gates) gates.refresh();
  }

  /** Closes the panel and opens the feature if it is unlocked. Other ways of closing the panel don't open it. */
  continueToFeature(): void {
    const { info_id, unlocked } = this;
    this.close();
    if (unlocked && info_id) OPEN_FEATURE[info_id]?.();
  }

  /** Falls back to a general text, because the server may name features that this version doesn't know. */
  private buildTemplateVars(feature: string): VarsOf<'gated_info_panel_template'> {
    const { unlock_lvl, unlocked } = this;
    const lock = unlocked ? 'unlock' : 'lock';
    const info_id = this.getText(`gated_features_info.${feature as Feature}_title`) ? (feature as Feature) : 'generic';
    const title = this.getText(`gated_features_info.${info_id}_title`);
    return { info_id, title, desc: this.getText(`gated_features_info.${info_id}`), unlock_lvl, unlocked, lock };
  }
}
