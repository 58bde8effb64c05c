import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import type { Path } from '../../../framework/names';
import { load, OrrinMobile, Router } from '../../application';
import { secondsFromNow } from '../../application/formatting/clock';
import type { User } from '../../models';
import { flagIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { showCountdown } from '../countdown';
import { ChatStripView } from './chat-strip-view';

/** A button of the footer, or an element elsewhere that opens the same screen. */
type Button = string | HTMLElement | null;

interface Buff {
  type: 'quest' | 'pvp';
  /** Seconds until the buff ends. */
  time_left: number;
}
const BUFF_ICONS = { quest: 'icon-adventures', pvp: 'icon-fight' };

const BUTTONS = ['home', 'news', 'shop', 'clan', 'more'];
const SELECTED_CLASS = 'footer-nav-selected-two';
const PRESSED_CLASS = 'footer-nav-pressed';

/** The footer with the buttons of the main screens. Other screens call its methods to open them. */
@view<FooterView>({
  events: {
    'click #nav_home': 'navHome',
    'click #nav_news, #footer_badge_news': 'navNews',
    'click #nav_shop': 'navShop',
    'click #nav_clan': 'navClan',
    'click #nav_more, #footer_badge': 'navMenu',
    'click #buff_footer_toggle': 'launchBuffModal',
  },
})
export class FooterView extends ChatStripView {
  hidden = false;
  z_index: number | false = false;

  postInit({ user }: { user: User }): void {
    this.model = user;
    this.setElement($('#game_footer'));
    this.framework.subscribe(this, 'app');
  }

  override render(): this {
    if (this.model.get('char_sel') === false && !this.hidden) {
      this.$el.html(this.markup('game_footer_template', 'footer'));
      this.show();
      this.updateHighlight();
      if (this.chat_messages) this.showChat();
      const badges = this.framework.fetchObject('badges');
      if (badges) badges.updateBadges();
    }
    this.initializeLockedMenu();
    return this;
  }

  handleEvent(...[event]: EventOn<'app'>): void {
    if (event === 'ftue_completed' || event === 'ftue_disable_header_footer') this.render();
    if (event === 'session_over') this.clearMessages();
  }

  // --- opening the main screens

  navHome(tap?: ViewEvent): false {
    return this.menuSelect(tap?.currentTarget ?? '#nav_home', 'load_home_new/', 'home');
  }

  navNews(): false {
    return this.menuSelect('#nav_news', 'load_social_new/', 'news');
  }

  navShop(tap?: ViewEvent): false {
    return this.menuSelect(tap?.currentTarget ?? '#nav_shop', 'load_offers_new/', 'shop');
  }

  navClan(): false {
    return this.menuSelect('#nav_clan', 'load_clan/', 'clan');
  }

  navMenu(): false {
    return this.menuRedirectWithData('#nav_more', { menu: true }, 'more');
  }

  navProfile(): false {
    return this.menuSelect(null, 'load_profile_view/profile');
  }

  navQuest(): false {
    return this.menuSelect(null, 'load_quest');
  }

  navArming(): false {
    return this.menuSelect(null, 'load_arming/');
  }

  navSquad(): false {
    return this.menuSelect(null, 'load_squad/');
  }

  navLand(): false {
    return this.menuSelect('#nav_shop', 'load_land/');
  }

  navInventory(): false {
    return this.menuSelect('#nav_shop', 'load_inventory_new/');
  }

  menuSelect(button: Button, path: Path, target?: string): false {
    if (this.prepareToLeave(button, target)) this.loadScreen(path);
    return false;
  }

  menuRedirectWithData(button: Button, data: object, target?: string): false {
    if (this.prepareToLeave(button, target)) Router.redirect(data);
    return false;
  }

  // --- appearance

  setHidden(): void {
    this.hidden = true;
    this.initializeLockedMenu();
    this.$el.hide();
  }

  setVisible(): void {
    this.hidden = false;
    this.initializeLockedMenu();
    this.show();
  }

  setZIndex(level: number | false): void {
    if (level === false) {
      this.cleanUp();
      return;
    }
    this.z_index = level;
    this.$el.css('z-index', level);
  }

  /** Shows the page and the footer again if a screen has hidden them. */
  cleanUp(playSound?: boolean): void {
    $('#game_content').css('display', '');
    this.$el.attr('style', this.z_index === false ? '' : `z-index: ${this.z_index};`);
    if (playSound !== false) OrrinMobile.playSoundEffect('button_main_menu');
  }

  /** Highlights the button of the current screen. */
  updateHighlight(): void {
    this.initializeLockedMenu();
    const contexts = this.framework.fetchObject('context');
    if (!contexts) return;
    this.$('#nav_shop_wrap').toggleClass('ftue-shop-button', this.model.isInFtue());
    const id = this.framework.config('context.footer_icon_contexts')[contexts.footer_highlight_context || ''];
    this.highlight(id ? `#${id}` : null);
    this.$(`.${PRESSED_CLASS}`).removeClass(PRESSED_CLASS);
    this.$(`#${id}_wrap`).addClass(PRESSED_CLASS);
  }

  /** Shows the buttons as locked while the player is in the tutorial. */
  initializeLockedMenu(): void {
    const locked = this.model.isInFtue();
    for (const name of BUTTONS) this.$(`#nav_${name}_wrap .footer-nav-icon`).toggleClass(`${name}-locked`, locked);
  }

  // --- buffs that players earn by watching a video

  addBuffTimer(seconds: number, id: string): void {
    if (seconds > 0) showCountdown(this, `#${id}`, secondsFromNow(seconds), { identifier: id });
  }

  renderBuffTab({ buff_enabled, active = [] }: { buff_enabled: boolean; active?: Buff[] }): void {
    if (!flagIn(buff_enabled)) return;
    const buffs = active.map((buff) => ({ ...buff, icon: BUFF_ICONS[buff.type] }));
    const markup =
      buffs.length > 1
        ? this.framework.html('footer_vidbuff_multi_template', { buffs })
        : this.markup('footer_vidbuff_single_template', 'footer', { icon: BUFF_ICONS.quest, ...buffs[0] });
    this.$('#buff_footer_toggle').html(markup);
    for (const { type, time_left } of buffs) this.addBuffTimer(time_left, `${type}_buff_timer`);
  }

  launchBuffModal(): void {
    this.framework.deleteItem('buff_block_poll');
    this.framework.deleteItem('buff_type');
  }

  private show(): void {
    this.$el.removeClass('hide').css('display', '');
  }

  /** Scrolls to the top and highlights the button. Returns false while another request runs: the screen then stays. */
  private prepareToLeave(button: Button, target?: string): boolean {
    $('#page_wrapper').scrollTop(0);
    if (!this.framework.isNetworkUnlocked()) return false;
    if (target) OrrinMobile.logAnalyticsEvent('footer', { target });
    if (button) this.cleanUp();
    this.highlight(button);
    return true;
  }

  private async loadScreen(path: Path): Promise<void> {
    const options = { ignore_lock: false, req_id: 'FooterView.menuSelect' };
    await load(path, (answer) => Router.redirect(answer), options);
    // If the request failed, the player is still on the previous screen.
    this.updateHighlight();
  }

  private highlight(button: Button): void {
    this.$('.footer-nav-two').removeClass(SELECTED_CLASS);
    if (button) $(button as string).addClass(SELECTED_CLASS);
  }
}
