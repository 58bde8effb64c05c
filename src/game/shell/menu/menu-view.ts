import $ from 'jquery';
import type { Answers, Path } from '../../../framework/names';
import { platform } from '../../../platform';
import { enterContext, load, OrrinMobile, player } from '../../application';
import * as screens from '../../application/navigation/screens';
import { screen, support } from '../../application/navigation/screens';
import { view, ZEPView } from '../../views/zep-view';
import { loadChat, openChat } from '../chat';

const discourse = screen('discourse_view', 'DiscourseView');
const help = screen('help_view', 'HelpView');
const otherGames = screen('cross_platform_view', 'CrossPlatformView');
const staffTools = screen('forum_view', 'ForumView');
const tutorials = screen('tutorial_view', 'TutorialView');

const DISCORD_SEEN = 'discord_first_click_badge';

/** The More menu, with everything that has no button in the footer. Other screens call its methods too. */
@view<MenuView>({
  events: {
    'click #menu_profile': 'menuProfile',
    'click #menu_faction_alerts': 'menuFaction',
    'click #menu_bank': 'menuBank',
    'click #menu_messages': 'menuMessages',
    'click #menu_chat': 'menuChat',
    'click #menu_discord': 'menuDiscord',
    'click #menu_leaderboard': 'menuLeaderboard',
    'click #menu_server': 'menuServer',
    'click #menu_support': 'menuSupport',
    'click #menu_tutorial': 'menuTutorial',
    'click #menu_help': 'menuHelp',
    'click #menu_feedback': 'menuFeedback',
    'click #menu_discourse': 'menuDiscourse',
    'click #menu_forum': 'menuForum',
    'click #menu_settings': 'menuSettings',
    'click #menu_cross_platform': 'menuCrossPlatform',
    'click #menu_terms': 'menuTerms',
    'click #menu_privacy': 'menuPrivacy',
  },
})
export class MenuView extends ZEPView {
  /** Does nothing. `loadMenu` draws the menu. */
  override render(_container: string): void {}

  loadMenu(): void {
    const { framework } = this;
    const { admin, faction_id, show_discord, show_discourse } = player().attributes;
    const vars = {
      is_admin: admin,
      in_faction: faction_id,
      show_discord,
      show_discord_badge: !framework.isFlagSet(DISCORD_SEEN),
      show_discourse,
      tutorial_vids_enabled: framework.config('tutorial_vids_enabled'),
    };
    $('#game_content').html(this.markup('menu_panel_template', 'menu', vars));
    this.setElement($('#menu_panel'));
    screens.header().setTitle(this.getText('menu.title'));
    enterContext(this, 'inline', 'menu_view');
    const badges = framework.fetchObject('badges', 'BadgeManager');
    if (badges) badges.loadData();
  }

  // --- playing together

  menuProfile(): void {
    screens.footer().navProfile();
  }

  menuFaction(): void {
    this.log('faction');
    const id = player().get('faction_id');
    if (id) screens.faction().renderFactionExternal(id, true, true, false);
    else screens.factionList().showFactionList();
  }

  menuBank(): void {
    this.log('bank');
    screens.inlineCard().render('bank');
  }

  menuMessages(): void {
    this.log('messages');
    screens.chat().renderMessages();
  }

  menuChat(): void {
    loadChat('MenuView.menuChat', (answer) => {
      this.log('chat');
      openChat(answer);
    });
  }

  menuDiscord(): void {
    $('#menu_discord_badge').remove();
    this.load('get_discord_modal_info', (answer) => {
      screens.inlineCard().render('discord_info_modal', answer, true);
      this.framework.setFlag(DISCORD_SEEN);
    });
  }

  menuLeaderboard(): void {
    screens.leaderboards().render();
  }

  menuAlerts(): void {
    this.log('alerts');
    screens.alerts().render();
  }

  // --- account and help

  menuServer(): void {
    this.log('server');
    screens.accounts().render();
  }

  menuSettings(): void {
    this.log('account');
    screens.inlineCard().render('game_settings');
  }

  menuSupport(): void {
    this.log('support');
    // An answer without articles is fine: the player can still write to the support team.
    load('load_kayako_faq/general', (_any, answer) => support().render(answer), {
      expects: () => true,
      ignore_lock: false,
      req_id: 'MenuView.menuSupport',
    });
  }

  menuHelp(): void {
    this.log('help');
    this.load('load_kayako_help', (answer) => help().render(answer));
  }

  menuTutorial(): void {
    this.load('load_tutorial', (answer) => {
      if (answer.videos) tutorials().render(answer);
    });
  }

  menuFeedback(): void {
    this.log('feedback');
    const card = screens.inlineCard();
    card.render('feedback');
    enterContext(card, 'modal', 'feedback_view');
  }

  // --- other pages and apps

  menuDiscourse(): void {
    this.load('get_discourse_account', ({ discourse_account }) => discourse().render(discourse_account));
  }

  /** Opens the forum, or the staff's tools for staff. */
  menuForum(): void {
    const { framework } = this;
    if (player().attributes.admin || framework.config('env') === 'dev') {
      staffTools().render();
      return;
    }
    this.log('forum');
    this.openUrl(framework.config('forum_url'));
  }

  menuCrossPlatform(): void {
    otherGames().render();
  }

  menuTerms(): void {
    this.log('terms');
    this.openUrl(this.framework.config('terms_url'));
  }

  menuPrivacy(): void {
    this.log('privacy');
    this.openUrl(this.framework.config('privacy_url'));
  }

  /** Asks whether the player wants to leave the game, and opens the page if so. Returns their answer. */
  openUrl(url: string): boolean {
    const agreed = platform.dialogs?.confirm(this.getText('menu.leave_game')) ?? false;
    if (agreed) this.framework.openWebPage(url);
    return agreed;
  }

  // --- helpers

  private load<P extends Path>(path: P, show: (answer: Answers[P]) => void): void {
    load(path, show, { ignore_lock: false, req_id: `MenuView :: ${path}` });
  }

  private log(target: string): void {
    OrrinMobile.logAnalyticsEvent('menu', { target });
  }
}
