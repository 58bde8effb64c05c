// Screens and services that the game doesn't have yet, with the operations that others call on them, so that
// every road leads somewhere. Who builds one takes its lines away from here; the file goes with the last.

import Backbone from 'backbone';
import $ from 'jquery';
import _ from 'underscore';
import type { Framework } from '../framework/index';
import type { RoutedAnswer } from './application/answers';
import type { Settings } from './application/forwards';
import type { PiggyBank } from './models/player-record';
import { ZEPView } from './plugins';
import { view } from './plugins/zep-view';
import type { ChatMessage } from './shell/chat';
import { BottomPanelView } from './shell/panels';

/**
 * These entries are merged into the framework's own interfaces, so the compiler knows what can be
 * fetched. In `ViewKeys` the key is the name under which a view is kept and the value the name of
 * its class, as in `getPersistentView('faction_list_view', 'FactionListView')`. A key and its
 * class have to be changed together.
 */
declare module '../framework/names' {
  interface ViewKeys {
    // account
    char_select_view: 'CharSelectView';
    discourse_view: 'DiscourseView';
    forum_view: 'ForumView';
    help_view: 'HelpView';
    server_settings_view: 'ServerSettingsView';
    support_view: 'SupportView';
    tutorial_view: 'TutorialView';
    nps_view: 'NetPromoterScoreView';
    // refill panels
    health_panel_view: 'HealthPanelView';
    stamina_panel_view: 'StaminaPanelView';
    // fights
    arming_view: 'ArmingView';
    battle_view: 'BattleView';
    // shop
    battle_pass_view: 'BattlePassView';
    daily_rewards_view: 'DailyRewardsView';
    hoard_panel_view: 'HoardPanelView';
    shop_sub_view: 'ShopSubView';
    shop_view: 'ShopView';
    // factions and chat
    chat: 'ChatView';
    faction_list_view: 'FactionListView';
    faction_view: 'FactionView';
    // social
    boost_view: 'BoostView';
    clan_view: 'ClanView';
    game_alert_view: 'GameAlertView';
    gifts_view: 'GiftsView';
    news_view: 'NewsView';
    social_feed_view: 'SocialFeedView';
    // event battles
    battle_arena: 'BattleArena';
    battle_royale: 'BattleRoyale';
    faction_wars_view: 'FactionWars';
    // profiles and minigames
    achievement_view: 'AchievementView';
    edit_trophy_case_view: 'EditTrophyCaseView';
    /**
     * Two keys lead to the same class, so both are needed as long as callers use either.
     */
    goals: 'GoalsView';
    goals_view: 'GoalsView';
    leaderboard_view: 'LeaderboardView';
    lottery_view: 'LotteryView';
    mini_game_list_view: 'MinigameListView';
    profile_modal: 'ProfileModalView';
    profile_view: 'ProfileView';
  }

  // These are fetched with `fetchObject`, not as views.
  interface SharedObjects {
    char_data: object;
    chat_engine: ChatEngine;
    settings: SettingsModel;
  }
}

/**
 * What the screens made by `standIn` have in common: a title, and `show`, which puts a notice in
 * place of the game's content.
 */
class StandIn extends ZEPView {
  /**
   * `declare` keeps this a mere type. A real field would be set to undefined on each instance and
   * hide the title that `standIn` puts on the prototype.
   */
  declare title: string;

  /**
   * The default applies when the title is undefined, so `opens()` shows the screen's own title and
   * `opens('Bounties')` another one.
   */
  show(title = this.title): void {
    // The header may not be there yet. The notice is drawn all the same.
    const header = this.framework.fetchView('header');
    if (header) header.setTitle(title);
    $('#game_content').html('<p class="empty"><i class="icon-time"></i>This part of the game is still to come.</p>');
  }
}

/**
 * The operations replace members of the same name. `Omit` takes the old ones out first, as a plain
 * intersection would keep both signatures of `render`, and calls without the required arguments
 * would still compile.
 */
type Made<Operations> = new () => Omit<StandIn, keyof Operations> & Operations;

/**
 * Makes a view class from a title and its operations. They land on the prototype, so instances
 * share them, also a plain object such as `chat_shop_details`: a change to it in place would show
 * in each instance.
 */
function standIn<Operations extends object>(title: string, operations: Operations): Made<Operations> {
  // Each call needs a subclass of its own. On the prototype of `StandIn` itself, every new title
  // would overwrite the one before.
  class Screen extends StandIn {}
  Object.assign(Screen.prototype, { title, ...operations });
  // The compiler can't see what `Object.assign` has added, hence the detour through unknown. That
  // the type fits rests on both using the same `Operations`.
  return Screen as unknown as Made<Operations>;
}

/**
 * The arguments exist for the compiler only: they hold callers to the right signature, while the
 * functions below make no use of them.
 */
type Operation<Args extends unknown[]> = (...args: Args) => void;

/** An operation that opens the screen, with what it is given. It may have a title of its own. */
const opens = <Args extends unknown[] = []>(title?: string): Operation<Args> =>
  function (this: StandIn) {
    // `this` is the screen on which the operation is called, so it has to be called as a method.
    // Whatever else the caller passes is dropped.
    this.show(title);
  };
/** One that changes nothing yet. */
const ignores =
  <Args extends unknown[] = []>(): Operation<Args> =>
  () => {};

/** Brings back the screen below, in place of which this one was drawn. */
const uncovers: Operation<[]> = function (this: StandIn) {
  // Without a context object there is nothing to go back to, and the call does nothing.
  const contexts = this.framework.fetchObject('context');
  if (contexts) contexts.redirect();
};

/**
 * One function serves many screens. That works because it keeps nothing and takes the title from
 * `this`.
 */
const opensAnswer = opens<[answer: RoutedAnswer]>();

// --- panels

const panel = (title: string) =>
  class extends BottomPanelView {
    /**
     * The title goes into the markup as it is, so a sign such as & has to be written as an entity.
     */
    override render(): void {
      this.fill(`<h2>${title}</h2><p class="buttons"><button class="button grey bb_close_panel">Close</button></p>`);
    }
  };

export const HealthPanelView = panel('Health');
export const StaminaPanelView = panel('Stamina');
export const HoardPanelView = panel('Gold and Favor Points');
export const NetPromoterScoreView = panel('Are you enjoying Skarnvald?');

// --- account

export const CharSelectView = standIn('Choose your character', { render: opens<[answer: object | false]>() });
export const DiscourseView = standIn('Forum', { render: opens<[account?: object]>() });
export const ForumView = standIn('Staff', { render: opens() });
/**
 * Opening and closing belong together here: `render` covers the game's content, and
 * `closeHelpModal` asks the context to draw it again.
 */
export const HelpView = standIn('Help', { render: opens<[answer: object]>(), closeHelpModal: uncovers });
export const ServerSettingsView = standIn('My account', { render: opens() });
export const SupportView = standIn('Support', { render: opens<[answer: object]>(), closeSupportModal: uncovers });
export const TutorialView = standIn('Video tutorials', { render: opens<[answer: object]>(), close: ignores() });

/** The settings as they come with the game. */
export class SettingsModel {
  /**
   * Empty until `init` has run. Until then every feature counts as disabled.
   */
  private settings: Settings = {};

  init(framework: Framework): void {
    this.settings = framework.config('default_game_settings');
  }

  data(): Settings {
    return this.settings;
  }

  toggleSetting(_key: string): boolean {
    return false;
  }

  /**
   * Hands the value back without storing it, so `data` goes on returning the defaults.
   */
  updateSetting(_key: string, value: unknown): unknown {
    return value;
  }

  /**
   * Follows a key with dots through nested settings: 'a.b' reads `settings.a`, then its `b`. A
   * missing step gives undefined instead of an error, and only a real true counts, so 1 or 'true'
   * means disabled.
   */
  isFeatureEnabled(key: string): boolean {
    const setting = key
      .split('.')
      .reduce<unknown>((part, name) => (part as Record<string, unknown>)?.[name], this.settings);
    return setting === true;
  }
}

// --- fights

export const ArmingView = standIn('Arming', { render: opensAnswer });
/**
 * One view serves several screens, so most operations bring their own title. `loadFight` and
 * `showFight` fall back on 'FIGHT'.
 */
export const BattleView = standIn('FIGHT', {
  loadFight: opensAnswer,
  loadHitlist: opens<[answer: RoutedAnswer]>('Bounties'),
  loadRivals: opens<[answer: RoutedAnswer]>('Rivals'),
  loadBosses: opens<[answer: RoutedAnswer]>('BOSSES'),
  loadBossBattle: opens<[answer: RoutedAnswer]>('BOSSES'),
  showFight: opens(),
  showHitlist: opens('Bounties'),
  showRivals: opens('Rivals'),
});

/** Nothing is drawn for a boss yet. */
export class BossModel extends Backbone.Model {
  init(_framework: Framework): void {}
}
@view<BossBattleListView>({ className: 'hide' })
export class BossBattleListView extends ZEPView<BossModel> {
  postInit(_options: { model: BossModel }): void {}
}

// --- shop

export const BattlePassView = standIn('Battle pass', {
  showRewards: opens<[data?: object]>(),
  showChallenges: opens(),
});
/**
 * `render` draws nothing here, so the screen that the player is on stays.
 */
export const DailyRewardsView = standIn('Daily rewards', { render: ignores<[rewards: object]>() });
export const ShopSubView = standIn('Shop', {
  showPiggyBank: opens(),
  updatePiggyBankProgressBar: ignores<[bank: PiggyBank]>(),
});
/**
 * The answer is the second argument of `loadOffers`, after a null, unlike in the other two
 * loaders.
 */
export const ShopView = standIn('Shop', {
  loadInventory: opens<[answer: RoutedAnswer]>('Inventory'),
  loadLand: opens<[answer: RoutedAnswer]>('Empire'),
  loadOffers: opens<[nothing: null, answer: RoutedAnswer]>(),
  showInventory: opens('Inventory'),
  showLand: opens('Empire'),
  showCrateShop: opens<[data?: object]>(),
  showLimitedTimeOffers: opens(),
  showLimitedQtyOffers: opens(),
  showLoot: opens(),
  showLootChests: opens(),
  showLoyalty: opens(),
  showDailyQuests: opens(),
});

// --- factions and chat

export const ChatView = standIn('Chat', {
  chat_shop_details: {},
  render: opens<[room: string | false, group: string | null, shop: object]>(),
  renderMessages: opens<[inbox?: 'admin']>('Messages'),
  close: ignores(),
  hardClose: ignores(),
});
export const FactionListView = standIn('Guilds', { showFactionList: opens<[data?: object]>(), close: ignores() });
export const FactionView = standIn('GUILD', {
  renderFactionExternal:
    opens<[id: string | number, ignoreLock: boolean, activity: boolean, awards: boolean, data?: object]>(),
  loadFaction: opens<[id: string | number]>(),
  factionQuestViewCollectModal: ignores<[reward: object]>(),
  showMessages: opens(),
  showMembers: opens(),
  showFeed: opens(),
  close: ignores(),
});

/**
 * Leads to the list of factions. `init` has to come first: without the framework,
 * `renderFactionList` quietly does nothing.
 */
export class FactionRouter {
  private framework?: Framework;

  init(framework: Framework): void {
    this.framework = framework;
  }

  setData(_faction: object): void {}

  /**
   * There is one destination, whatever `setData` was given.
   */
  route(): void {
    this.renderFactionList();
  }

  renderFactionList(data?: object): void {
    const list = this.framework?.getPersistentView('faction_list_view', 'FactionListView');
    if (list) list.showFactionList(data);
  }
}

/** Hears no more than a few neighbours, in the room that the server names. */
export class ChatEngine {
  mutedUsersLocal: string[] | false = false;
  private receiver?: ChatReceiver | false;

  /**
   * Keeps the receiver for `joinRoom`, so it must be called before a room is joined. Without a
   * receiver, joining has no effect.
   */
  async qSetup(_framework: Framework, receiver?: ChatReceiver | false): Promise<boolean> {
    this.receiver = receiver;
    return true;
  }

  /**
   * False even after `qSetup` has resolved to true, so the two must not be taken for the same
   * thing.
   */
  isConnected(): boolean {
    return false;
  }

  joinRoom(_room: string): void {
    // `args` is a list of arguments, and the messages are the first of them. So the list of
    // messages is wrapped in another list.
    if (this.receiver) this.receiver.chatEvent('history', [TALK]);
  }

  /**
   * Returns a copy and leaves the given message alone. Only `msg` is escaped: '<b>' becomes
   * '&lt;b&gt;', and a missing text becomes ''.
   */
  parseMessage({ msg, ...message }: ChatMessage): ChatMessage {
    return { ...message, msg: _.escape(msg) };
  }

  disconnect(): void {}
  joinDefaultRoom(): void {}
  updateHandshake(): void {}
}

interface ChatReceiver {
  chatEvent(name: 'history', args: [messages: ChatMessage[]]): void;
}

/**
 * The same array is handed over each time a room is joined, so a receiver that changes it would
 * change the next history too.
 */
const TALK: ChatMessage[] = [
  { u_id: 1002, name: 'Old Tove', msg: 'who has seen my kettle?' },
  { u_id: 1006, name: 'Halvard Two-Axes', msg: 'the one with the soup in it?' },
  { u_id: 1005, name: 'Sigrun Ashborn', msg: 'raid is open, need 20 more axes at the gate' },
];

// --- social

export const BoostView = standIn('Boosts', { render: opens<[mode?: 'use' | 'send']>() });
export const ClanView = standIn('Clan', {
  loadInvite: opensAnswer,
  loadSquad: opensAnswer,
  showCaptains: opens(),
  showInvite: opens(),
  showFtueInvites: opens(),
});
export const GameAlertView = standIn('Alerts', { render: opens(), close: ignores() });
export const GiftsView = standIn('Gifts', { render: opens<[tab?: 'received' | 'share' | 'wishlist']>() });
export const NewsView = standIn('News', { render: opensAnswer, loadSocial: opens(), loadNews: opens() });
export const SocialFeedView = standIn('News', {
  parseResponse: opens<[kind: string, answer: object, playerName: string | undefined]>(),
});

// --- event battles

export const BattleArena = standIn('Battle Arena', { render: opens(), close: ignores() });
export const BattleRoyale = standIn('Battle Royale', { loadBattleRoyale: opens() });
export const FactionWars = standIn('Clan Wars', { render: opens() });

// --- profiles and minigames

export const AchievementView = standIn('Achievements', { render: opensAnswer });
export const EditTrophyCaseView = standIn('Trophies', {
  loadTrophyCase: opens<[selected: string | number | false, reload: boolean]>(),
});
/** There is nothing to count yet, but the header's icon leads to the goals. */
const opensIcon: Operation<[]> = function (this: StandIn) {
  // Only the header is touched. `updateBadge` may be called from any screen and must not replace
  // it.
  const header = this.framework.fetchView('header');
  if (header) header.setGoalIconAccess();
};
/**
 * `updateBadge` is the one operation here that doesn't open the screen.
 */
export const GoalsView = standIn('Goals', {
  render: opensAnswer,
  showGoals: opens(),
  updateBadge: opensIcon,
  showDaiyQuests: opens(),
  showGPModal: opens(),
});
export const LeaderboardView = standIn('Leaderboards', { render: opens(), close: ignores() });
export const LotteryView = standIn('Lottery', { launchInit: opensAnswer, showLottery: opens() });
export const MinigameListView = standIn('Challenges', { load: opensAnswer, render: opens() });
export const ProfileModalView = standIn('Player', { setUser: opensAnswer, closeProfileModal: uncovers });
/** No other part of the game enters the profile's context, or lets the player come back to unspent skill points. */
const opensProfile: Operation<[answer?: RoutedAnswer]> = function (this: StandIn) {
  const { framework } = this;
  this.show();
  const contexts = framework.fetchObject('context');
  if (contexts) contexts.setInlineContext('profile_account_sub_view');
  const user = framework.fetchObject('user');
  const header = framework.fetchView('header');
  // `skl` is turned into a number first: '3' passes, while '0' and a missing value, which becomes
  // NaN, don't. Header and user may both be absent.
  if (header && user && Number(user.get('skl')) > 0) header.applySkills();
};
/**
 * `loadProfile` alone sets the context and looks at the skill points. The other operations that
 * open the screen only show the notice.
 */
export const ProfileView = standIn('PROFILE', {
  loadProfile: opensProfile,
  spawnOGModal: ignores(),
  loadArming: opensAnswer,
  goToArming: opens(),
  loadVanity: opens(),
  loadStats: opens(),
});
