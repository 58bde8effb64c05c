import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import { load, OrrinMobile, player } from '../../application';
import type { HomeAnswer } from '../../application/answers';
import { home, inlineCard } from '../../application/navigation/screens';
import type { locked_features_data } from '../../config/gates';
import type { GatedFeatures } from '../../models/player-record';
import { askInBackground } from '../../views/requests';
import { listOf } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { applyGate, removeGate } from './gate';
import type { GatedInfo } from './info-panel-view';

type Group = keyof typeof locked_features_data;

/** Group of gates for each context. Some panels count as a context. */
const GATE_GROUPS: Partial<Record<string, Group>> = {
  home_view: 'home',
  menu_view: 'more',
  goals_view: 'goals',
  profile_view: 'profile',
  profile_account_sub_view: 'profile',
  fight_list_view: 'fight_list',
  armed_squad_modal: 'modal',
  stamina_panel: 'stamina_panel',
  hoard_panel: 'hoard_panel',
  quick_view_menu_panel: 'quick_view_menu',
};

/**
 * Locks features that the player hasn't unlocked yet, and points out new ones. The buttons of these features open an
 * explanation. The configuration lists the buttons.
 */
@view<GatedFeaturesView>({
  events: {
    'click .gated-slide-up-info': 'showGatedFeatureSlideUpInfo',
    'click .gated-tool-tip-info': 'showGatedFeaturesToolTipInfo',
    'animationend .gated-tool-tip': 'hideToolTips',
  },
})
export class GatedFeaturesView extends ZEPView {
  tier: number | false = false;
  locked_features: string[] = [];
  feature_unlock_lvls: Record<string, number> = {};
  /** By feature: 0 until the player has looked at the unlocked feature, then 1. */
  has_seen_feature_unlocked: Record<string, number> = {};
  private isGoingHome = false;

  /** Called again for each player who signs in. */
  postInit({ gated_features }: { gated_features?: GatedFeatures }): void {
    if (gated_features) this.applyData(fillGaps(gated_features));
    this.framework.subscribe(this, ['app', 'app_user', 'panel']);
  }

  handleEvent(...[event, data]: EventOn<'app' | 'app_user' | 'panel'>): void {
    switch (event) {
      case 'gated_features_updated':
        if (!data) this.reset();
        else if (this.verifyDataHasChanged(fillGaps(data))) {
          this.applyData(data);
          this.refresh();
        }
        break;
      case 'main_display_changed':
        this.refresh();
        break;
      case 'context_changed':
      case 'stamina_panel_launched':
      case 'hoard_panel_launched':
      case 'quick_view_menu_panel_launched':
        this.checkContextAndUpdateViews(data.context);
    }
  }

  /** Unlocks everything. */
  reset(): void {
    this.tier = false;
    this.locked_features = [];
    this.feature_unlock_lvls = {};
    this.has_seen_feature_unlocked = {};
    this.refresh();
  }

  // --- what is locked

  isFeatureLocked(feature: string): { locked: boolean; lvl_req: number | false } {
    const locked = this.locked_features.includes(feature);
    return { locked, lvl_req: locked && (this.feature_unlock_lvls[feature] ?? false) };
  }

  /** Returns the ids of the banners that lead to locked features. */
  getAllLockedBannerClassIds(): string[] {
    const restrictions = Object.entries(this.framework.config('locked_features_banner_restrictions'));
    return restrictions.filter(([feature]) => this.locked_features.includes(feature)).flatMap(([, ids]) => ids);
  }

  // --- gates

  /** Applies the gates of the current screen again. */
  refresh(): void {
    this.checkContextAndUpdateViews(OrrinMobile.getCurrentContext());
  }

  checkContextAndUpdateViews(context: string): void {
    const group = GATE_GROUPS[context];
    if (group) this.applyFeatureGate(group);
    else this.checkCurrentGateAndRedirect(context);
    this.applyFeatureGate('footer');
    this.applyFeatureGate('header');
    this.setElement($('#game_container'));
  }

  applyFeatureGate(group: Group): void {
    const { [group]: gates } = this.framework.config('locked_features_data');
    for (const [info_id, entry] of Object.entries(gates)) {
      const gate = { ...this.framework.config('locked_features_default_data'), ...entry };
      const { locked } = this.isFeatureLocked(info_id);
      const unlocked = !locked && Number(this.has_seen_feature_unlocked[info_id] ?? 1) === 0;
      // The feature may have been unlocked since the gate was applied.
      removeGate(gate);
      if (isInTutorial()) continue;
      if (locked || (unlocked && gate.has_unlock_state)) {
        applyGate(gate, { info_id, unlock_lvl: this.feature_unlock_lvls[info_id], unlocked });
      } else if (gate.has_unlock_state) {
        this.has_seen_feature_unlocked[info_id] = 1;
      }
    }
  }

  // --- taps

  showGatedFeatureSlideUpInfo(tap: ViewEvent): void {
    // The badge and the button around it both have this handler. Run it only once.
    tap.stopPropagation();
    const button = $(tap.currentTarget).removeClass('gated-slide-up-info');
    const { info_id, unlock_lvl, unlocked } = button.data() as GatedInfo;
    if (unlocked) {
      this.has_seen_feature_unlocked[info_id] = 1;
      this.saveUnlockStates();
      this.refresh();
    }
    inlineCard().render('gated_info_panel', { info_id, unlock_lvl, unlocked });
  }

  showGatedFeaturesToolTipInfo({ currentTarget }: ViewEvent): void {
    this.hideToolTips();
    const toolTip = $(`#gated-tool-tip-${$(currentTarget).data('info_id')}`).removeClass('hide');
    // Forces a layout without the animation class, so that the animation starts again.
    toolTip.height();
    toolTip.addClass('gated-fade-out');
  }

  hideToolTips(): void {
    $('.gated-tool-tip').removeClass('gated-fade-out').addClass('hide');
  }

  // --- the server

  /** Saves which features the player has looked at. If that fails, they are marked as new again. */
  saveUnlockStates(): void {
    const data = { locked_states: JSON.stringify(this.has_seen_feature_unlocked) };
    const options = { req_id: 'GatedFeaturesView.saveUnlockStates', data };
    askInBackground('save_gated_unlocked_state/', options);
  }

  verifyDataHasChanged({ tier, locked_features, has_seen_feature_unlocked }: GatedFeatures): boolean {
    return (
      tier !== this.tier ||
      locked_features.length !== this.locked_features.length ||
      Object.entries(this.has_seen_feature_unlocked).some(([key, seen]) => seen !== has_seen_feature_unlocked[key])
    );
  }

  private applyData({ tier, locked_features, feature_unlock_lvls, has_seen_feature_unlocked }: GatedFeatures): void {
    this.tier = tier;
    this.locked_features = locked_features;
    this.feature_unlock_lvls = feature_unlock_lvls;
    // Not a copy: changes must reach the player's record, which may be applied again.
    this.has_seen_feature_unlocked = has_seen_feature_unlocked;
    this.checkAndInitHasSeenUnlockedStates();
  }

  private checkAndInitHasSeenUnlockedStates(): void {
    if (Object.keys(this.has_seen_feature_unlocked).length) return;
    for (const feature of Object.keys(this.feature_unlock_lvls)) this.has_seen_feature_unlocked[feature] = 0;
    this.saveUnlockStates();
  }

  /** Returns to the home screen if the player has reached a locked feature by a link or a notice. */
  private checkCurrentGateAndRedirect(context: string): void {
    const features = Object.entries(this.framework.config('locked_features_contexts'));
    const visited = features.find(
      ([feature, { contexts }]) => contexts.some((one) => one === context) && this.isFeatureLocked(feature).locked,
    );
    // The Router announces a new screen twice, so this may run again.
    if (!visited || this.isGoingHome || isInTutorial()) return;
    const [key] = visited;
    this.isGoingHome = true;
    OrrinMobile.logGraylogNotice('GatedFeaturesView :: User tried to accesss locked feature', { key, context });
    const options = { can_queue: true, req_id: 'GatedFeaturesView.checkCurrentGateAndRedirect' };
    load('load_home_new/', (answer) => this.explainAtHome(answer, key), options).finally(() => {
      this.isGoingHome = false;
    });
  }

  private explainAtHome(answer: HomeAnswer, info_id: string): void {
    home().render(answer);
    inlineCard().render('gated_info_panel', {
      info_id,
      unlock_lvl: this.feature_unlock_lvls[info_id],
      unlocked: false,
    });
  }
}

/** During the tutorial nothing is locked, because it leads beginners to features that they unlock later. */
const isInTutorial = (): boolean => player().ftue_router?.isTeaching ?? false;

/** Fills gaps in the player's own record. The server sends empty maps as arrays, and leaves out empty fields. */
function fillGaps(features: GatedFeatures): GatedFeatures {
  features.tier ??= 0;
  features.locked_features = listOf(features.locked_features);
  features.feature_unlock_lvls = { ...features.feature_unlock_lvls };
  if (!features.has_seen_feature_unlocked || Array.isArray(features.has_seen_feature_unlocked)) {
    features.has_seen_feature_unlocked = {};
  }
  return features;
}
