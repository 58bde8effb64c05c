import $ from 'jquery';
import type { ViewKeys } from '../../../framework/names';
import { closeLayers, load, OrrinMobile } from '../../application';
import { Router } from '../../application/navigation/router';
import * as screens from '../../application/navigation/screens';
import type { PiggyBank } from '../../models/player-record';
import type { User } from '../../models/user';
import { numberIn } from '../../views/server-values';
import { view, ZEPView } from '../../views/zep-view';
import { openPanel } from '../panels';
import { showRefillTutorial } from './refill-tutorial';

const PIGGY_BANK_MS = 4000;
const BATTLE_ROYALE_MS = 20000;

/** Handles the header's buttons. Other screens call some of its methods too. */
@view<HeaderButtons>({
  events: {
    'click #header_back': 'backButton',
    'click #app_title': 'openQuickMenu',
    'click #quick_menu_arrow': 'openQuickMenu',
    'click #header_alerts': 'gameAlerts',
    'click .user-skill-action': 'viewProfile',
    'click #bb_header_heal': 'heal',
    'click #bb_header_energy': 'buyEnergy',
    'click #bb_header_stamina': 'buyStamina',
    'click #hoard_header_button': 'spawnHoardPanel',
    'click .bb_daily_reward_icon': 'dailyGoals',
    'click .header_upgrade_warning': 'upgradeApp',
    'click .header_nps_warning_warning': 'openNPS',
    'click .header_warning_message': 'openWarning',
    'click .header_unsecured_acct_warning': 'secureAccount',
    'click #piggy_bank_slider_container': 'openPiggyBankModal',
  },
})
export abstract class HeaderButtons extends ZEPView<User> {
  /** Whether the player can have goals. */
  protected has_goals = false;
  /** Number of goals to collect: false for none, undefined until they were counted. */
  protected goal_count?: number | false;

  // --- the title bar

  backButton(): void {
    logTap('back');
    OrrinMobile.revertContext();
    $('#alert_container').hide();
    OrrinMobile.playSoundEffect('button_close_back');
  }

  /** Opens the quick menu, or closes it if it is open. */
  openQuickMenu(): void {
    const { framework } = this;
    const menu = !this.model.isInFtue() && framework.getPersistentView('quick_menu_view', 'QuickMenuView');
    if (!menu) return;
    if ($('#quick_view_menu_wrapper').length) {
      menu.tearDown();
      return;
    }
    framework.notify('launching_quick_view_menu_panel', 'panel');
    menu.render();
    framework.notify('quick_view_menu_panel_launched', 'panel', { context: 'quick_view_menu_panel' });
  }

  gameAlerts(): void {
    logTap('alerts');
    if (this.model.isInFtue()) return;
    // Players can tap the header while a card is open. If the alerts are already open below it, no change of screen
    // closes the card.
    closeLayers();
    screens.alerts().render();
  }

  // --- the player

  viewProfile(): void {
    if (this.model.isInFtue()) return;
    closeLayers();
    screens.footer().navProfile();
  }

  applySkills(): void {
    logTap('skills');
    screens.inlineCard().render('skills');
  }

  heal(): void {
    this.openRefill('heal', 'health_panel_view', 'HealthPanelView');
  }

  buyEnergy(): void {
    this.openRefill('energy', 'energy_panel_view', 'EnergyPanelView');
  }

  buyStamina(): void {
    this.openRefill('stamina', 'stamina_panel_view', 'StaminaPanelView');
  }

  spawnHoardPanel(): void {
    if (this.model.isInFtue()) return;
    openPanel('hoard_panel_view', 'HoardPanelView', (panel) => panel.render());
  }

  renderFPTutorialModal(...refill: Parameters<typeof showRefillTutorial>): void {
    showRefillTutorial(...refill);
  }

  // --- the goals

  dailyGoals(): void {
    closeLayers();
    load('get_goals_data/', Router.redirect, { ignore_lock: false, req_id: 'HeaderView.dailyGoals' });
  }

  /** Makes the goals icon respond to taps. Beginners first have to reach its step of the tutorial. */
  setGoalIconAccess(): void {
    this.has_goals = true;
    this.drawGoalIcon();
  }

  /** Shows the number of goals that can be collected. */
  setGoalIconAccessActive(count: number): void {
    this.goal_count = count;
    this.drawGoalIcon();
  }

  setGoalIconAccessInactive(): void {
    this.goal_count = false;
    this.drawGoalIcon();
  }

  /** Draws the icon of the goals. The header calls it after every redraw. */
  protected drawGoalIcon(): void {
    const { model, has_goals, goal_count } = this;
    const isOpen = !model.isInFtue() || model.isOnFTUEStep('daily_rewards');
    const icon = this.$('#daily_reward_icon').toggleClass('bb_daily_reward_icon', has_goals && isOpen);
    if (goal_count === undefined) return;
    const isActive = goal_count !== false;
    icon.toggleClass('bg-daily-rewards', isActive).toggleClass('bg-daily-rewards-off', !isActive);
    this.$('#daily_goals_view_button')
      .attr('class', isActive ? 'message-icon-daily-reward-icon' : 'message-icon-daily-reward-complete')
      .toggleClass('daily-goals-view-button-animation', Number(goal_count) > 0);
    this.$('#daily_goals_badge')
      .text(Number(goal_count))
      .toggleClass('hide', Number(goal_count) <= 0);
  }

  private openRefill<K extends 'health_panel_view' | 'energy_panel_view' | 'stamina_panel_view'>(
    target: string,
    key: K,
    className: ViewKeys[K],
  ): void {
    if (this.model.isInFtue()) return;
    logTap(target);
    openPanel(key, className, (panel) => panel.render());
  }

  // --- the warning below the header

  upgradeApp(): void {
    const { framework } = this;
    logTap('upgrade');
    framework.openWebPage(framework.config('appstore_url')[framework.currentTarget()]);
  }

  openNPS(): void {
    const container_style = 'left-5 right-5 border-rounded-top-5 bg-panel-grey box-shadow-panel';
    openPanel('nps_view', 'NetPromoterScoreView', (panel) => panel.render(), { container_style });
  }

  /** Shows the message of the support team. */
  openWarning(): void {
    screens.inlineCard().render('warning_modal');
  }

  secureAccount(): void {
    screens.accounts().render();
  }

  // --- elements that appear for a while

  updatePiggyBankSlider(bank: PiggyBank): void {
    // Don't announce an empty piggy bank, or an amount that the screen already shows.
    if (!numberIn(bank.amount) || $('.show-piggybank').length) return;
    const slider = this.$('#piggy_bank_slider_container');
    slider.html(this.framework.html('header_piggy_bank_increase_template', bank)).addClass('translate-x-neg-70');
    setTimeout(() => slider.removeClass('translate-x-neg-70'), PIGGY_BANK_MS);
  }

  openPiggyBankModal(): void {
    const shop = this.framework.getPersistentView('shop_sub_view', 'ShopSubView');
    if (shop) shop.showPiggyBank();
  }

  /** Shows or hides the icon for a message from the support team. It lies on the page, outside the header. */
  protected drawSupportIcon(isDue: boolean): void {
    $('#support_pm_icon')
      .toggleClass('hide', !isDue)
      .off()
      .on('click', () => this.openSupportMessages());
  }

  private openSupportMessages(): void {
    this.model.set({ pending_admin_message: false });
    $('#support_pm_icon').addClass('hide');
    screens.chat().renderMessages('admin');
  }

  flashBattleRoyaleNotif(): void {
    $('#battle_royale_header_notif_title').text(this.getText('battle_royale_notifs.game_starting_title'));
    $('#battle_royale_header_notif_desc').text(this.getText('battle_royale_notifs.game_starting_desc'));
    const notice = $('.battle-royale-header-notif').addClass('show');
    setTimeout(() => notice.removeClass('show'), BATTLE_ROYALE_MS);
  }
}

const logTap = (target: string): void => OrrinMobile.logAnalyticsEvent('header', { target });
