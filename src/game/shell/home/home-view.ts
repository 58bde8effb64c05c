import $ from 'jquery';
import type { EventOn } from '../../../framework/events';
import type { RequestOptions } from '../../../framework/network';
import { load, OrrinMobile, player } from '../../application';
import type { HomeAnswer } from '../../application/answers';
import { goHome } from '../../application/navigation/router-requests';
import { header, inlineCard } from '../../application/navigation/screens';
import { showRefusal } from '../../views/notices';
import { IN_BACKGROUND } from '../../views/requests';
import { painting } from '../../views/row-batches';
import { flagIn, isEmpty, isSameId } from '../../views/server-values';
import { offerApp } from './app-offer';
import { startCountdowns } from './countdowns';
import { HomeButtons } from './home-buttons';
import { openFirstDuePopup } from './popups';
import { enableDeepLinks, renderSocialLinks } from './social-links';
import { buildTemplateData } from './template-data';

/** Stores the id of a player who has finished the tutorial but not closed the card with the first items yet. */
const AWAITS_ITEMS = 'awaits_first_items';

/** The home screen: running events, the player's progress, and buttons for all parts of the game. */
export class HomeView extends HomeButtons {
  postInit(): void {
    const { framework } = this;
    framework.subscribe(this, 'home');
    const guild = framework.newObject('FactionRouter');
    this.faction_router = guild;
    if (guild) {
      guild.init(framework);
      // The next player's answer may not mention a guild, so forget this one.
      this.listenTo(player(), 'change:u_id', () => guild.setData({}));
    }
    // Links into the game are disabled until the player closes the card of a social network's reward. Enable them, in
    // case the page was closed before.
    enableDeepLinks();
    this.reloadAtFirstLevel();
  }

  /** `fromLaunch` is true only for the first home screen after the start, which may open more kinds of cards. */
  override async render(answer: HomeAnswer, fromLaunch = false): Promise<void> {
    const { framework } = this;
    framework.log('HomeView :: Rendering');
    OrrinMobile.setAnalyticsScreen('home_view');
    header().setTitle(this.getText('header.home'));
    this.left_at = 0;
    const data = buildTemplateData(answer);
    const socials_html = renderSocialLinks(this, answer.social_incentive);
    const markup = this.markup('home_template', 'home', { ...data, socials_html });
    const page = $('#game_content');
    if (page.contents().length) {
      page.empty();
      // Scrolling an empty page is faster: it needs no layout of the old or the new screen.
      $('#page_wrapper').scrollTop(0);
    }
    page.html(markup);
    this.setElement($('#home_content'));
    this.createSpaceForHeaderWarning();
    this.raid_active = flagIn(answer.raid_active) ?? false;
    if (answer.faction && this.faction_router) this.faction_router.setData(answer.faction);

    const contexts = framework.fetchObject('context');
    if (contexts) contexts.resetContext('home_view');
    startCountdowns(this, data);
    offerApp();
    // The tutorial may end during the pause below, and then gives the first items itself.
    const isInTutorial = player().isInFtue();
    // Draws the first screen before its banners and cards, so that players see it sooner.
    if (fromLaunch) await painting.waitForNext();
    if (!this.el.isConnected) return;
    this.drawCarousels();
    const awaitsItems = isSameId(framework.getString(AWAITS_ITEMS), player().get('u_id'));
    // Ask in the background: if this request kept failing with a message, players could never get past it.
    if (!isInTutorial && awaitsItems) await this.giveFirstItems(answer, fromLaunch, IN_BACKGROUND);
    else if (!isInTutorial && !OrrinMobile.deepLinkExists()) await openFirstDuePopup(answer, fromLaunch);
    OrrinMobile.trackAction('viewed_home_page');
    if (!isInTutorial) highlightFirstSteps(player().get('lvl'));
  }

  async handleEvent(...[event]: EventOn<'home'>): Promise<void> {
    if (event === 'account_linked') this.$('#tessel_id_banner').remove();
    if (event !== 'ftue_completed') return;
    highlight('#home_battles_wrapper');
    await this.giveFirstItems({}, false);
  }

  /** Shows the first items. If there are none, or their request fails, the first card that is due opens instead. */
  private async giveFirstItems(answer: HomeAnswer, fromLaunch: boolean, options?: RequestOptions): Promise<void> {
    const isPresent = this.trackPresence();
    await this.showFirstItems(options);
    if (isPresent() && !this.isCovered() && !OrrinMobile.deepLinkExists()) await openFirstDuePopup(answer, fromLaunch);
  }

  /** Whether a card or panel lies over the screen. Cards that wait for their turn don't count. */
  private isCovered(): boolean {
    const contexts = this.framework.fetchObject('context');
    return contexts ? contexts.layers.all.some(({ stays }) => !stays) : false;
  }

  /** Moves the page down if the header shows a warning, which would cover its top. */
  createSpaceForHeaderWarning(): void {
    const header = this.framework.fetchView('header') || undefined;
    this.$el.toggleClass('pt-37', header?.warning_visible === true);
  }

  private drawCarousels(): void {
    const { framework } = this;
    const top = framework.getPersistentView('home_carousel_carousel_view', 'HomeCarouselView', {
      base_banners_key: 'home_banner_images',
      include_border: true,
      skip_update: false,
      auto_scroll: true,
    });
    if (top) top.render('home_image_carousel_top');
    const bottom = framework.getPersistentView('more_games_carousel_view', 'MoreGamesCarouselView', {
      base_banners_key: 'home_banner_games',
      include_border: false,
      skip_update: true,
      auto_scroll: false,
    });
    if (bottom) bottom.render('home_image_carousel_bottom');
  }

  /**
   * Requests the first items and shows them. If that fails, or the page is reloaded before the player has closed the
   * card, the next home screen tries again.
   */
  private async showFirstItems(options?: RequestOptions): Promise<void> {
    const { framework } = this;
    framework.writeString(AWAITS_ITEMS, String(player().get('u_id')));
    await this.ask(
      'get_npp_rewards',
      ({ npp_rewards }) => {
        if (isEmpty(npp_rewards)) {
          framework.deleteItem(AWAITS_ITEMS);
          return;
        }
        // The player may have opened something in the meantime. The next home screen tries again.
        if (this.isCovered()) return;
        const card = inlineCard();
        card.render('view_npp_reward', npp_rewards);
        card.close_callback = framework.newCallback({ fn: this.takeFirstItems, scope: this, args: [] });
      },
      {
        ...options,
        req_id: 'HomeView.handleEvent',
        refused(msg) {
          framework.deleteItem(AWAITS_ITEMS);
          showRefusal(msg);
        },
      },
    );
  }

  /**
   * Runs when the player closes the card. Reloads the home screen to show the strength of the new items, unless a panel
   * or card has been opened.
   */
  private takeFirstItems(): void {
    this.framework.deleteItem(AWAITS_ITEMS);
    load('load_home_new/', (answer) => {
      if (!this.isCovered()) OrrinMobile.drawHomeScreen(answer);
    });
  }

  /** Reloads the home screen of a new player, who has no data yet, when they reach the first level. */
  private reloadAtFirstLevel(): void {
    if (Number(player().get('lvl')) >= 1) return;
    this.listenTo(player(), 'change:lvl', () => {
      if (OrrinMobile.isCurrentContext('home_view')) goHome();
    });
  }
}

function highlight(row: string): void {
  $(row).addClass('ftue-yellow-glow-highlight');
}

function highlightFirstSteps(level = 1): void {
  if (level < 3) highlight('#home_battles_wrapper');
  else if (level < 5) highlight('#home_quests_wrapper');
}
