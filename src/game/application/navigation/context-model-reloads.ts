import type { Path } from '../../../framework/names';
import { OrrinMobile } from '../index';
import { Router } from './router';
import * as screens from './screens';
import { tellUnreadable } from './show-card';

/** Loads the screen of a context again, now that the player comes back to it. */
export function reload(context: string | false): void {
  const { [context || 'home_view']: again = HOME } = RELOADS;
  if (typeof again === 'function') again();
  else request(again);
}

const HOME = 'load_home_new/';

const lastBosses = (): void => {
  const { framework } = OrrinMobile;
  request(`load_bosses_new/${framework.getString('last_boss_type') || framework.config('boss_default')}`);
};
const lastFaction = (): void => {
  const id = OrrinMobile.getLastViewedFactionID();
  if (id) screens.faction().loadFaction(id);
  else request(HOME);
};

/** The request whose answer opens the screen, or the operation that does it. All others lead home. */
const RELOADS: Partial<Record<string, Path | (() => void)>> = {
  quest_list_view: 'load_quest/',
  fight_list_view: 'load_battle_list/',
  fight_rival_list_view: 'load_rivals',
  fight_hitlist_list_view: 'load_hitlist/',
  boss_list_view: lastBosses,
  inventory_view: 'load_inventory_new/',
  land_view: 'load_land/',
  shop_view: 'load_offers_new/',
  squad_view: 'load_clan/',

  shop_crate_view: () => screens.shop().showCrateShop(),
  shop_loot_view: () => screens.shop().showLoot(),
  shop_loot_chest_view: () => screens.shop().showLootChests(),
  shop_loyalty_view: () => screens.shop().showLoyalty(),
  shop_daily_quests_view: () => screens.shop().showDailyQuests(),
  battle_pass_view: () => screens.battlePass().showRewards(),
  battle_pass_rewards_view: () => screens.battlePass().showRewards(),
  battle_pass_challenges_view: () => screens.battlePass().showChallenges(),

  faction_list_view: () => screens.factionList().showFactionList(),
  faction_view: lastFaction,
  faction_settings: lastFaction,
  faction_board: () => screens.faction().showMessages(),
  faction_members: () => screens.faction().showMembers(),
  faction_feed: () => screens.faction().showFeed(),
  faction_activity: () => screens.faction().showFeed(),

  news_view: () => screens.news().loadSocial(),
  game_news_view: () => screens.news().loadNews(),
  captains_view: () => screens.clan().showCaptains(),
  gifts_share_view: () => screens.gifts().render('share'),
  gifts_wishlist_view: () => screens.gifts().render('wishlist'),
  gifts_received_view: () => screens.gifts().render('received'),

  goals_view: () => screens.goals().showGoals(),
  profile_vanity_sub_view: () => screens.profile().loadVanity(),
  profile_stats_sub_view: () => screens.profile().loadStats(),
  edit_trophy_case_view: () => screens.trophies().loadTrophyCase(false, true),
  mini_game_view: () => screens.quests().showMinigame(),
  lottery_view: () => screens.lottery().showLottery(),
  battle_royale_view: () => screens.battleRoyale().loadBattleRoyale(),
  battle_royale_game_view: () => screens.battleRoyale().loadBattleRoyale(),
  battle_royale_lobby_view: () => screens.battleRoyale().loadBattleRoyale(),

  menu_view: () => screens.more().loadMenu(),
  chat_view: () => screens.menu().menuChat(),
  forum_view: () => screens.menu().menuForum(),
  game_alerts_view: () => screens.menu().menuAlerts(),
  help_view: () => screens.menu().menuHelp(),
  message_view: () => screens.menu().menuMessages(),
  privacy_view: () => screens.menu().menuPrivacy(),
  profile_view: () => screens.menu().menuProfile(),
  profile_account_sub_view: () => screens.menu().menuProfile(),
  settings_view: () => screens.menu().menuSettings(),
  support_view: () => screens.menu().menuSupport(),
  terms_view: () => screens.menu().menuTerms(),
};

async function request(path: Path): Promise<void> {
  const { framework } = OrrinMobile;
  const context = OrrinMobile.getCurrentContext();
  // The page is empty by now: the request must not be dropped because the screen that was left still waits.
  const options = { ignore_lock: true, req_id: 'ContextModel.redirect' };
  try {
    Router.redirect(await framework.qAjaxRequest(path, options));
  } catch (error) {
    framework.err(`ContextModel :: Unable to Revert to context "${context}" - Tried to load "${path}"`, { error });
    tellUnreadable(error);
  }
  OrrinMobile.updateFooter();
}
