import $ from 'jquery';
import type { Callback } from '../../../framework/callback';
import type { NoData } from '../../../framework/events';
import { reportUnreadable, requestOrReject } from '../../views/requests';
import { painting } from '../../views/row-batches';
import type { HomeAnswer } from '../answers';
import type { Orrin } from '../orrin';
import { player } from '../session/player';
import { startOpening } from './opening';

declare module '../../../framework/events' {
  interface AppEvents {
    ftue_ready_to_route: NoData;
    do_ftue_route: { key: string; from_launch?: boolean; name: string | false };
    app_home_initialized: NoData;
  }
}

/**
 * In milliseconds. The sign-in of the game service covers part of the screen, so the player sees the home screen first.
 */
const GAME_SERVICE_DELAY = 2000;

/** Opens the first screen after a sign-in, and starts what follows the first home screen. */
export const firstScreen = {
  /** Opens the first screen once the next player has been stored. */
  awaitPlayer(this: Orrin): void {
    const { framework } = this;
    const skipCreate = framework.fetchView('menu') !== false;
    framework.stopListenFor('user_saved');
    framework.listenFor(
      'user_saved',
      framework.newCallback({ fn: this.displayInitialView, scope: this, args: [skipCreate] }),
    );
  },

  displayInitialView(this: Orrin, skipCreate?: boolean): void {
    if (skipCreate !== true) createViews(this);
    this.displayRoutedView(true);
  },

  /** Draws the header, footer and menu. Returns false if one of them fails. */
  renderCoreViews(this: Orrin): boolean {
    const { framework } = this;
    const header = framework.fetchView('header');
    const footer = framework.fetchView('footer');
    const menu = framework.fetchView('menu');
    if (!header || !footer || !menu) return false;
    try {
      header.render();
      footer.render();
      menu.render('menu_container');
      return true;
    } catch (error) {
      framework.err('OrrinMobile :: Unable to draw header, footer and menu', { error });
      return false;
    }
  },

  displayRoutedView(this: Orrin, fromLaunch?: boolean): void {
    const { framework } = this;
    if (fromLaunch) this.awaits_home = true;
    if (!this.renderCoreViews()) {
      this.reboot();
      return;
    }
    if (!player().isSignedIn()) {
      this.displayLoginView('home_view_not_authd');
      return;
    }
    // The login screen is open if the player tapped "Refresh" while the sign-in was still running.
    $('#login_content').hide();
    const key = player().get('ftue_key');
    if (!key) {
      this.launchHomeScreen();
      return;
    }
    framework.notify('ftue_ready_to_route', 'app');
    framework.notify('do_ftue_route', 'app', { key, from_launch: fromLaunch, name: false });
  },

  /** Loads the home screen. The promise resolves once it is drawn or has failed to load. */
  async launchHomeScreen(
    this: Orrin,
    done?: Callback,
    { suppress_load_fn = false }: { suppress_load_fn?: boolean } = {},
  ): Promise<void> {
    const options = { ignore_lock: true, repeats: true, suppress_load_fn };
    const isLast = startOpening();
    const received = await requestOrReject('load_home_new/', options).catch((reason) => reportUnreadable(reason));
    if (received === undefined || received?.invalid === true || !isLast()) return;
    // Draw the home screen even if the answer is empty, because it leads to everything else.
    this.drawHomeScreen(received || {});
    done?.execute();
  },

  /** Draws the home screen. The first time also starts the background tasks of the game. */
  async drawHomeScreen(this: Orrin, answer: HomeAnswer): Promise<void> {
    const isFirst = this.awaits_home;
    this.awaits_home = false;
    const home = this.framework.getPersistentView('home_view', 'HomeView');
    if (home) home.render(answer, isFirst);
    if (isFirst) await painting.waitForNext();
    else updateGoalsBadge(this);
    this.postInitScreenRender(isFirst, answer);
  },

  postInitScreenRender(this: Orrin, fromLaunch: boolean, answer: HomeAnswer): void {
    const { framework } = this;
    if (!fromLaunch) return;
    this.postHomeViewRender(answer);
    setTimeout(() => framework.plugin('ZEPGame', 'login'), GAME_SERVICE_DELAY);
    framework.notify('app_home_initialized', 'app');
  },

  postHomeViewRender(this: Orrin, answer: HomeAnswer): void {
    const { framework } = this;
    updateGoalsBadge(this);
    const badges = framework.fetchObject('badges');
    if (badges) badges.loadData();
    joinChat(this, answer);
    this.qCheckVersion();
  },
};

/** Creates the views that exist as long as the page. */
function createViews({ framework }: Orrin): void {
  const user = player();
  framework.getPersistentView('card', 'CardView');
  framework.getPersistentView('panel', 'PanelView');
  framework.getPersistentView('header', 'HeaderView', { user });
  framework.getPersistentView('footer', 'FooterView', { user });
  framework.getPersistentView('full_modal', 'FullModalView');
  framework.getPersistentView('inline_card', 'InlineCardView', { user });
  framework.getPersistentView('profile_modal', 'ProfileModalView');
  framework.getPersistentView('top_notification', 'TopNotificationView');
  framework.getPersistentView('menu', 'MenuView');
  framework.getPersistentView('goals', 'GoalsView');
  const gated_features = user.get('gated_features');
  if (gated_features) framework.getPersistentView('gated_features_view', 'GatedFeaturesView', { gated_features });
}

/** Updates the badge of the goals, because a new reward may be ready. */
function updateGoalsBadge({ framework }: Orrin): void {
  const goals = framework.fetchView('goals');
  if (goals) goals.updateBadge();
}

async function joinChat({ framework }: Orrin, { chat }: HomeAnswer): Promise<void> {
  const engine = framework.fetchObject('chat_engine', 'ChatEngine');
  if (!engine) return;
  // The chat connects to this room, unless the player chooses another one first.
  if (!engine.getRoom()) engine.joinRoom(chat?.room || engine.default_room);
  const footer = framework.fetchView('footer');
  if (await engine.qSetup(framework, footer).catch(() => false)) return;
  framework.log('OrrinMobile :: Unable to connect to the chat');
  if (footer) footer.scheduleReconnect();
}
