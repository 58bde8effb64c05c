import $ from 'jquery';
import type { ObjectOf, Path } from '../../../framework/names';
import { load, OrrinMobile, Router } from '../../application';
import { loadLastBosses } from '../../application/navigation/router-requests';
import * as screens from '../../application/navigation/screens';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { inviteFriends } from './invitation';
import { openNetworkPage } from './social-links';

/** Handles the buttons of the home screen. Other screens call these methods too. */
@view<HomeButtons>({
  events: {
    'click .home-menu-button': 'tapRow',
    'click #bb_home_quests': 'showQuests',
    'click #bb_home_bosses': 'showBosses',
    'click #bb_home_battles': 'showBattle',
    'click #bb_home_rival': 'showRival',
    'click #bb_home_hitlist': 'showHitlist',
    'click #bb_home_minigame': 'showMinigames',
    'click #bb_home_inventory': 'showInventory',
    'click #bb_home_land': 'showLand',
    'click #bb_home_invite': 'showSquad',
    'click #bb_home_gifts': 'showGift',
    'click #bb_home_boosts': 'showBoosts',
    'click .bb_home_battle_royale': 'showBattleRoyale',
    'click .bb_home_battle_arena': 'showBattleArena',
    'click #bb_home_battle_pass': 'showBattlePass',
    'click #bb_home_lottery': 'showLottery',
    'click #bb_home_guild': 'showFaction',
    'click #bb_home_download': 'openItunes',
    'click #bb_home_invite_friends': 'inviteFriends',
    'click .social-link': 'socialPageClick',
    'click #tessel_id_banner': 'showLinkAccountModal',
  },
})
export class HomeButtons extends ZEPView {
  /** Decides which screen the guild button opens. */
  faction_router: ObjectOf<'FactionRouter'> | false = false;
  /** Whether a raid is running. The bosses button then opens the raids. */
  raid_active = false;
  /** Scroll position at the latest tap on a row, in pixels. The way back restores it. */
  left_at = 0;

  tapRow(): void {
    this.left_at = $('#page_wrapper').scrollTop() ?? 0;
    OrrinMobile.playSoundEffect('button_regular');
  }

  // --- screens that the Router opens from an answer

  showQuests(): void {
    logTap('quests');
    this.menuSelect('load_quest/');
  }

  showBosses(): void {
    logTap('boss');
    this.menuSelect(this.raid_active ? 'load_bosses_new/raid' : loadLastBosses());
  }

  showBattle(): void {
    logTap('battle');
    this.menuSelect('load_battle_list/');
  }

  showSquad(): void {
    logTap('invite');
    this.menuSelect('load_clan/');
  }

  /** Loads a screen. Returns false while another request runs, and does nothing then. */
  menuSelect(path: Path): boolean {
    if (!this.framework.isNetworkUnlocked()) return false;
    load(path, Router.redirect, { ignore_lock: false, req_id: 'HomeView.menuSelect' });
    return true;
  }

  // --- screens that load themselves

  showRival(): void {
    logTap('rivals');
    screens.fights().showRivals();
  }

  showHitlist(): void {
    logTap('hitlist');
    screens.fights().showHitlist();
  }

  showMinigames(): void {
    logTap('minigame');
    screens.quests().showMinigame();
  }

  showInventory(): void {
    logTap('inventory');
    screens.shop().showInventory();
  }

  showLand(): void {
    logTap('land');
    screens.shop().showLand();
  }

  showGift(): void {
    logTap('gift');
    screens.gifts().render();
  }

  showBoosts(): void {
    screens.boosts().render();
  }

  showLottery(): void {
    const options = { ignore_lock: false, req_id: 'HomeView.showLottery' };
    load('load_lottery_data/', (answer) => screens.lottery().launchInit(answer), options);
  }

  // --- events

  showBattleRoyale(): void {
    logTap('battle_royale');
    screens.battleRoyale().loadBattleRoyale();
  }

  showBattleArena(): void {
    logTap('arena');
    screens.arena().render();
  }

  showBattlePass(): void {
    screens.battlePass().showRewards();
  }

  showFaction(): void {
    if (this.faction_router) this.faction_router.route();
  }

  // --- other pages and apps

  openItunes(): void {
    const { framework } = this;
    logTap('itunes');
    framework.openWebPage(framework.config('appstore_url')[framework.currentTarget()]);
  }

  inviteFriends(): void {
    inviteFriends(this, 'home');
  }

  socialPageClick({ currentTarget }: ViewEvent): void {
    const { platform, redeemed } = $(currentTarget).data();
    logTap(platform);
    openNetworkPage(this, platform, redeemed);
  }

  showLinkAccountModal({ currentTarget }: ViewEvent): void {
    screens.inlineCard().render('account_link_modal', $(currentTarget).data());
  }
}

const logTap = (target: string): void => OrrinMobile.logAnalyticsEvent('home', { interface: 'button', target });
