/*
 * Gives the navigation code one function per screen, each of which fetches the kept view from the
 * framework when it is called. Callers write `screens.fights().showFight()` and should not hold on
 * to the result. Nothing is fetched while the module loads, which matters because `OrrinMobile` is
 * still empty then.
 */
import type { KeptView, ViewKey, ViewKeys, ViewName } from '../../../framework/names';
import { OrrinMobile } from '../orrin';

// Screens that answers, links, the way back and several features open. They are looked up by name at each use, because
// a content update may have replaced their classes.

export const accounts = screen('server_settings_view', 'ServerSettingsView');
export const achievements = screen('achievement_view', 'AchievementView');
/**
 * Opened by both "home/alerts" and "gift/received" links.
 */
export const alerts = screen('game_alert_view', 'GameAlertView');
export const arming = screen('arming_view', 'ArmingView');
export const arena = screen('battle_arena', 'BattleArena');
export const battlePass = screen('battle_pass_view', 'BattlePassView');
export const battleRoyale = screen('battle_royale', 'BattleRoyale');
export const bossList = screen('battle_sub_view', 'BattleSubView');
export const boosts = screen('boost_view', 'BoostView');
export const characters = screen('char_select_view', 'CharSelectView');
export const chat = screen('chat', 'ChatView');
export const clan = screen('clan_view', 'ClanView');
export const dailyRewards = screen('daily_rewards_view', 'DailyRewardsView');
export const faction = screen('faction_view', 'FactionView');
export const factionList = screen('faction_list_view', 'FactionListView');
/**
 * The class has no "View" at its end although the key has one. Neither name can be derived from
 * the other, so both are spelled out.
 */
export const factionWars = screen('faction_wars_view', 'FactionWars');
export const fightResult = screen('battle_response_view', 'BattleResponseView');
export const fights = screen('battle_view', 'BattleView');
export const giftChooser = screen('gifts_share_view', 'GiftsShareView');
export const gifts = screen('gifts_view', 'GiftsView');
export const goals = screen('goals_view', 'GoalsView');
export const home = screen('home_view', 'HomeView');
export const host = screen('new_ftue_host_char_panel_view', 'NewFtueHostCharPanelView');
export const leaderboards = screen('leaderboard_view', 'LeaderboardView');
export const loot = screen('loot_view', 'LootView');
export const lottery = screen('lottery_view', 'LotteryView');
export const minigames = screen('mini_game_list_view', 'MinigameListView');
/**
 * Shares its class with `menu` below but has a key of its own. The inbox link uses `menu`.
 */
export const more = screen('menu_view', 'MenuView');
export const news = screen('news_view', 'NewsView');
/**
 * For the player's own profile; other players appear in `profileModal`.
 */
export const profile = screen('profile_view', 'ProfileView');
export const quests = screen('quest_view', 'QuestView');
export const shop = screen('shop_view', 'ShopView');
/**
 * Also receives the answer to a punch link, which is the one kind of help that doesn't use
 * `inlineCard`.
 */
export const socialFeed = screen('social_feed_view', 'SocialFeedView');
export const support = screen('support_view', 'SupportView');
export const toast = screen('generic_response_view', 'GenericResponseView');
export const trophies = screen('edit_trophy_case_view', 'EditTrophyCaseView');

/** The views below are created when the game starts. */
export const card = screen('card', 'CardView');
export const footer = screen('footer', 'FooterView');
export const header = screen('header', 'HeaderView');
/**
 * Shows the results of help links over the home screen.
 */
export const inlineCard = screen('inline_card', 'InlineCardView');
export const menu = screen('menu', 'MenuView');
export const profileModal = screen('profile_modal', 'ProfileModalView');

/**
 * Has to stay a function declaration: it is hoisted, so the constants above can call it while the
 * module loads. The type of `className` depends on `key`, so a class that doesn't belong to the
 * key fails the type check.
 */
export function screen<K extends ViewKey>(key: K, className: ViewKeys[K] & ViewName): () => KeptView<K> {
  return () => {
    const view = OrrinMobile.framework.getPersistentView(key, className);
    // Throwing here lets callers use the view without a check. `showCard` asks the framework
    // itself instead, because it has to do nothing when there is no view.
    if (!view) throw new Error(`There is no ${className} on the page`);
    return view;
  };
}
