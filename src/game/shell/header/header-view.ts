import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import type { TextKey } from '../../../framework/names';
import { OrrinMobile } from '../../application';
import type { Envelope } from '../../application/answers';
import { home } from '../../application/navigation/screens';
import type { User } from '../../models/user';
import { askInBackground } from '../../views/requests';
import { showRefusal } from '../panels';
import { HeaderButtons } from './header-buttons';
import type { Stat } from './header-model';
import { HeaderNumbers } from './header-numbers';
import { dueWarning } from './warnings';

/** The boxes of the stats, from left to right. */
const BOXES = [
  { key: 'hp', tint: 'blood', icon: 'icon-health', button: 'bb_header_heal' },
  { key: 'en', tint: 'frost', icon: 'icon-energy', button: 'bb_header_energy' },
  { key: 'st', tint: 'moss', icon: 'icon-stamina', button: 'bb_header_stamina' },
];

/** Classes that set where the page begins, for each height of the header. */
const LAYOUT_CLASSES = { expanded: 'top-117', collapsed: 'top-32', hidden: 'top-0' };

/** Titles of pages without padding at the sides. */
const WIDE_PAGES = ['header.messages', 'header.reply', 'header.history', 'header.alerts', 'header.mute'] as const;

/** Titles with more letters are shown smaller. Beside the icon of the support team there is less room. */
const LONG_TITLE = 17;
const LONG_TITLE_BESIDE_ICON = 12;

const MAX_SKILLS_SHOWN = 99;
/** Below this level the header shows no warnings, to keep the screen simple. */
const MIN_WARNING_LEVEL = 11;

/**
 * The header above every screen: the title, the back button and the player's numbers. Screens only set the title.
 */
export class HeaderView extends HeaderButtons {
  /** Whether a warning is shown. The home screen then leaves room for it. */
  warning_visible = false;
  private numbers!: HeaderNumbers;
  private page_title = '';
  private fullscreen = false;
  private layout: keyof typeof LAYOUT_CLASSES = 'expanded';

  postInit({ user }: { user: User }): void {
    const { framework } = this;
    this.model = user;
    this.has_goals = false;
    this.goal_count = undefined;
    this.page_title = this.getText('header.home');
    this.numbers = new HeaderNumbers(framework, user, () => this.layout === 'expanded' && !this.isContext('frozen'));
    framework.subscribe(this, ['app', 'app_user']);
    const onAlerts = framework.newCallback({ fn: this.updateAlertIcon, scope: this, args: [] });
    const badges = framework.fetchObject('badges');
    if (badges) badges.registerListener('alerts', onAlerts);
  }

  handleEvent(...[event, data]: EventOn<'app' | 'app_user'>): void {
    if (event === 'ftue_completed' || event === 'ftue_disable_header_footer') this.render();
    else if (event === 'context_changed') this.controlContentVisibility();
    else if (event === 'skill_point_updated') this.updateSkillPoints(data);
    else if (event === 'purchase_lost') this.reportLostPurchase();
    else if (event === 'inline_card_dismissed') this.resumeUpdates();
    else if (event === 'slider_updated') this.updatePiggyBankSlider(data.piggy_bank);
    else if (event === 'session_over') this.resetPlayerState();
  }

  override render(): void {
    const { framework, model, page_title: title } = this;
    const { char_sel, skl = 0, pending_admin_message } = model.attributes;
    this.setElement($('#game_header'));
    this.$el.toggleClass('hide', char_sel !== false);
    this.$el.html(this.markup('header_template', 'header', { ...model.attributes, title, boxes: BOXES }));
    this.numbers.draw();
    this.updateSkillPoints(skl);
    this.drawGoalIcon();
    this.setTitle(title, this.fullscreen);
    this.controlContentVisibility();
    const badges = framework.fetchObject('badges');
    if (badges) badges.updateBadges();
    // Hide the icon during the tutorial, because it would lead beginners out of it.
    this.drawSupportIcon(pending_admin_message === true && !model.isInFtue());
  }

  /**
   * `fullscreen` hides the alerts. Set it for titles that players choose too, such as names of guilds, so that
   * `isTitled` doesn't mistake them for main screens.
   */
  setTitle(title: string, fullscreen = false): void {
    this.page_title = title;
    this.fullscreen = fullscreen;
    this.$('#app_title')
      .text(title)
      .toggleClass('long', title.length > LONG_TITLE)
      .toggleClass('long-beside', title.length > LONG_TITLE_BESIDE_ICON);
    this.updateTitleBar();
  }

  /** Whether the screen with this title is open, and not a guild of the same name. */
  isTitled(screen: TextKey): boolean {
    return !this.fullscreen && this.page_title === this.getText(screen);
  }

  /** Reloads the player's record, unless the answer already contained it. */
  update({ user }: Envelope): void {
    if (user) return;
    askInBackground('refresh_user/', { repeats: true, dont_track: true, req_id: 'HeaderView.update' });
  }

  /** Returns energy, stamina or health, with the points that have returned since the latest record of the player. */
  currentValueOf(stat: Stat): number {
    return this.numbers?.currentValueOf(stat) ?? 0;
  }

  /**
   * Hides changes of the numbers until `resumeUpdates`, or until a card closes. Use it before a request whose reward is
   * a surprise that the player still has to uncover.
   */
  pauseUpdates(): void {
    this.numbers.pause();
  }

  resumeUpdates(): void {
    this.numbers.resume();
  }

  /** Shows the most important warning, on the home screen only. `adjustHome` makes room for it at once. */
  displayWarning(adjustHome = false): void {
    const { framework, model } = this;
    const atHome = this.isTitled('header.home');
    const mayShow = atHome && !model.isInFtue() && Number(model.get('lvl')) >= MIN_WARNING_LEVEL;
    const warning = mayShow ? dueWarning(model.attributes, framework.getNetwork()) : undefined;
    this.warning_visible = warning !== undefined;
    this.$('#header_warning').attr('class', warning?.classes ?? 'hide');
    if (warning) {
      this.$('#header_warning_icon').attr('class', warning.icon);
      this.$('#header_warning_text').text(this.getText(warning.text));
    }
    if (atHome && adjustHome) home().createSpaceForHeaderWarning();
  }

  override clean(): void {
    this.numbers.stop();
    super.clean();
  }

  /** Forgets the player and their screen. The header is then hidden until the next one has signed in. */
  private resetPlayerState(): void {
    this.has_goals = false;
    this.goal_count = undefined;
    this.page_title = this.getText('header.home');
    this.fullscreen = false;
    this.render();
  }

  private reportLostPurchase(): void {
    showRefusal(this.getText('panel.lost_answer'));
    this.update({});
  }

  private updateTitleBar(): void {
    const { page_title, fullscreen, model } = this;
    const isWide = WIDE_PAGES.some((title) => page_title === this.getText(title));
    $('#game_content').toggleClass('no-padding-left-overload no-padding-right-overload', isWide);
    const isInTutorial = model.isInFtue();
    this.$('#header_back').toggleClass('hide', isInTutorial || this.isTitled('header.home'));
    this.$('#header_icon_container').toggleClass('hide', isInTutorial || fullscreen);
    this.displayWarning();
  }

  private controlContentVisibility(): void {
    if (this.isContext('hidden')) this.layout = 'hidden';
    else if (this.isContext('collapsed')) this.layout = 'collapsed';
    else if (!this.isContext('static')) this.layout = 'expanded';
    const { layout } = this;
    if (layout !== 'expanded') this.numbers.clearGains();
    this.$('#header_shadow')
      .toggleClass('hide', layout === 'hidden')
      .toggleClass('header-wrapper', layout === 'expanded');
    $('#page_wrapper').removeClass(Object.values(LAYOUT_CLASSES)).addClass(LAYOUT_CLASSES[layout]);
  }

  private isContext(kind: 'hidden' | 'collapsed' | 'static' | 'frozen'): boolean {
    return this.framework.config(`context.header_${kind}_contexts`).includes(OrrinMobile.getCurrentContext());
  }

  private updateAlertIcon(): void {
    const badges = this.framework.fetchObject('badges');
    this.$('#header_bell').toggleClass('header-icon-alert-yellow', badges && badges.getAlertCount() > 0);
  }

  private updateSkillPoints(count: number): void {
    this.$('#header_profile_skills_badge')
      .text(count >= MAX_SKILLS_SHOWN ? `${MAX_SKILLS_SHOWN}+` : count)
      .toggleClass('hide', count <= 0);
  }
}
