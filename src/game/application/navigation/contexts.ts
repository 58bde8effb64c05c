import $ from 'jquery';
import type { Path } from '../../../framework/names';
import { showRefusal } from '../../views/notices';
import { ask, drawAnswer } from '../../views/requests';
import { OrrinMobile } from '../orrin';
import { isLastScreenShown } from './last-screen';
import { startOpening } from './opening';
import { Router } from './router';
import { loadLastBosses } from './router-requests';
import * as screens from './screens';

/** Loads the screen of a context again when the player returns to it. */
export function reload(context: Context | false): void {
  const target: Path | (() => void) | null = CONTEXTS[context || 'home_view'];
  if (typeof target === 'function') target();
  else request(target ?? HOME_PATH);
}

const HOME_PATH = 'load_home_new/';
/** For cards, panels and the login screen, which the player never returns to. */
const NO_RETURN = null;
/** For results and events that can't be loaded again. The way back leads to the home screen. */
const NOT_RELOADABLE = null;

/** Opens the list of bosses, even after a battle, which can't be loaded again. */
const reloadBosses = (): void => void request(loadLastBosses());

const reloadLastFaction = (): void => {
  const id = OrrinMobile.getLastViewedFactionID();
  if (id) screens.faction().loadFaction(id);
  else request(HOME_PATH);
};

/** All contexts, each with the way to reload it: the request whose answer opens the screen, or a function. */
const CONTEXTS = {
  home_view: reloadHome,
  initial_login_view: NO_RETURN,
  inline_card_view: NO_RETURN,

  // quests and fights
  quest_list_view: 'load_quest/',
  quest_response_view: NOT_RELOADABLE,
  arming_view: NOT_RELOADABLE,
  armed_squad_modal: NO_RETURN,
  battle_response_view: NOT_RELOADABLE,
  fight_hitlist_list_view: 'load_hitlist/',
  fight_list_view: 'load_battle_list/',
  fight_rival_list_view: 'load_rivals',

  // bosses
  boss_battle_activity_view: reloadBosses,
  boss_battle_leader_view: reloadBosses,
  boss_battle_news_response_view: NOT_RELOADABLE,
  boss_battle_response_view: reloadBosses,
  boss_list_view: reloadBosses,
  boss_share_settings_view: reloadBosses,
  faction_raid_leaderboard_view: NOT_RELOADABLE,
  raid_help: NOT_RELOADABLE,

  // shop
  bank_modal_view: NO_RETURN,
  battle_pass_challenges_view: () => screens.battlePass().showChallenges(),
  battle_pass_rewards_view: () => screens.battlePass().showRewards(),
  battle_pass_view: () => screens.battlePass().showRewards(),
  inventory_view: 'load_inventory_new/',
  land_view: 'load_land/',
  loot_chest_history_view: NO_RETURN,
  open_loot_chest_view: NO_RETURN,
  purchase_response_view: NO_RETURN,
  rewards_modal_view: NO_RETURN,
  shop_crate_view: () => screens.shop().showCrateShop(),
  shop_daily_quests_view: () => screens.shop().showDailyQuests(),
  shop_loot_chest_view: () => screens.shop().showLootChests(),
  shop_loot_view: () => screens.shop().showLoot(),
  shop_loyalty_view: () => screens.shop().showLoyalty(),
  shop_view: 'load_offers_new/',
  upgrade_loot_chest_view: NO_RETURN,

  // factions
  faction_activity: () => screens.faction().showFeed(),
  faction_board: () => screens.faction().showMessages(),
  faction_create_view: NOT_RELOADABLE,
  faction_feed: () => screens.faction().showFeed(),
  faction_list_view: () => screens.factionList().showFactionList(),
  faction_members: () => screens.faction().showMembers(),
  faction_modal_view: NO_RETURN,
  faction_settings: reloadLastFaction,
  faction_view: reloadLastFaction,

  // chat and social
  boosts_modal_view: NO_RETURN,
  captains_view: () => screens.clan().showCaptains(),
  chat_view: () => screens.menu().menuChat(),
  friend_inviter_active_view: () => screens.gifts().render('share'),
  game_alerts_view: () => screens.menu().menuAlerts(),
  game_news_view: () => screens.news().loadNews(),
  gifts_received_view: () => screens.gifts().render('received'),
  gifts_share_view: () => screens.gifts().render('share'),
  gifts_wishlist_view: () => screens.gifts().render('wishlist'),
  message_reply_view: NOT_RELOADABLE,
  message_view: () => screens.menu().menuMessages(),
  msg_view: () => screens.menu().menuMessages(),
  news_view: () => screens.news().loadSocial(),
  referrals_view: () => screens.clan().showReferrals(),
  share_gift_modal_view: NO_RETURN,
  squad_view: 'load_clan/',

  // event battles
  battle_arena_view: NOT_RELOADABLE,
  battle_royale_event_info_view: NOT_RELOADABLE,
  battle_royale_game_view: () => screens.battleRoyale().loadBattleRoyale(),
  battle_royale_leaderboard_view: NOT_RELOADABLE,
  battle_royale_lobby_achievements_view: NOT_RELOADABLE,
  battle_royale_lobby_rewards_view: NOT_RELOADABLE,
  battle_royale_lobby_view: () => screens.battleRoyale().loadBattleRoyale(),
  battle_royale_view: () => screens.battleRoyale().loadBattleRoyale(),
  faction_wars_view: NOT_RELOADABLE,

  // profiles
  achievement_view: () => screens.achievements().openAchievementsPage(),
  edit_trophy_case_view: () => screens.trophies().loadTrophyCase(false, true),
  gamer_point_view: NO_RETURN,
  goals_view: () => screens.goals().showGoals(),
  leaderboard_view: () => screens.leaderboards().render(),
  profile_account_sub_view: () => screens.menu().menuProfile(),
  profile_modal_view: NO_RETURN,
  profile_stats_sub_view: () => screens.profile().loadStats(),
  profile_vanity_sub_view: () => screens.profile().loadVanity(),
  profile_view: () => screens.menu().menuProfile(),

  // minigames
  lottery_view: () => screens.lottery().showLottery(),
  mini_game_high_roller_play_view: reloadMinigame,
  mini_game_list_view: () => screens.quests().showMinigame(),
  mini_game_play_view: reloadMinigame,
  mini_game_shooter_play_view: reloadMinigame,
  mini_game_view: () => screens.quests().showMinigame(),
  minigame_feed: reloadMinigame,

  // more
  cross_platform_view: () => screens.menu().menuCrossPlatform(),
  discourse_view: () => screens.menu().menuDiscourse(),
  feedback_view: NO_RETURN,
  forum_view: () => screens.menu().menuForum(),
  help_view: () => screens.menu().menuHelp(),
  menu_view: () => screens.more().loadMenu(),
  privacy_view: () => screens.menu().menuPrivacy(),
  server_settings_view: () => screens.menu().menuServer(),
  settings_view: () => screens.menu().menuSettings(),
  support_view: () => screens.menu().menuSupport(),
  terms_view: () => screens.menu().menuTerms(),
  tutorial_view: NOT_RELOADABLE,
} as const;
export type Context = keyof typeof CONTEXTS;

/** Continues the game if it is still on the page, or else opens the list of games. */
function reloadMinigame(): void {
  if (!$('#minigame_overlay').length) screens.quests().showMinigame();
}

/** Opens the home screen where the player had scrolled to. */
async function reloadHome(): Promise<void> {
  const { left_at } = screens.home();
  await request(HOME_PATH);
  if (OrrinMobile.isCurrentContext('home_view')) $('#page_wrapper').scrollTop(left_at);
}

async function request(path: Path): Promise<void> {
  const isLast = startOpening();
  const answer = await ask(path, { repeats: true, req_id: 'ContextModel.redirect' });
  const refused = async (msg?: string) => {
    // Only an inactive copy of the last screen is left on the page, so open the home screen.
    if (path !== HOME_PATH && isLastScreenShown()) await request(HOME_PATH);
    showRefusal(msg);
  };
  if (answer !== undefined && isLast()) drawAnswer(answer, Router.redirect, { refused });
  OrrinMobile.updateFooter();
}
