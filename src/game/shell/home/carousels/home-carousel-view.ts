import { load, OrrinMobile, player, Router } from '../../../application';
import * as screens from '../../../application/navigation/screens';
import type { BannerRecord, PromoLink } from './answers';
import { BaseCarouselView } from './base-carousel-view';

/** Banners by id, which is also the key of their title in the texts. `target` is the name for analytics. */
const BANNERS = {
  home_limiteds_banner: {
    icon: 'icon-offers',
    target: 'limited_time',
    open: () => showOffers('showLimitedTimeOffers'),
  },
  home_items_banner: {
    icon: 'icon-inventory',
    target: 'limited_quantity',
    open: () => showOffers('showLimitedQtyOffers'),
  },
  'crate-banner': { icon: 'icon-shop', target: 'crates', open: () => showOffers('showCrateShop') },
  daily_quests_banner: { icon: 'icon-goals', target: 'daily_quests', open: () => screens.shop().showDailyQuests() },
  battle_pass_banner: { icon: 'icon-award', target: 'battle_pass', open: () => screens.battlePass().showRewards() },
  home_faction_quest_banner: { icon: 'icon-guild', target: 'faction_quests', open: showFactionQuests },
  home_arena_banner: { icon: 'icon-arena', target: 'arena', open: showArena },
  home_battle_royale_banner: {
    icon: 'icon-royale',
    target: 'battle_royale',
    open: () => screens.battleRoyale().loadBattleRoyale(),
  },
  home_raid_banner: {
    icon: 'icon-bosses',
    target: 'raid',
    open: () => openScreenFor('load_bosses_new/raid', 'showRaidBoss'),
  },
  home_bounty_blitz_banner: { icon: 'icon-bounty', target: 'hitlist', open: showHitlist },
};
type Name = keyof typeof BANNERS;

/** Banners whose id contains more than the name, such as the number of the raid. */
const NAMES_WITH_IDS: Name[] = ['home_raid_banner', 'home_bounty_blitz_banner'];

/** The banners at the top of the home screen. */
export class HomeCarouselView extends BaseCarouselView {
  protected override templateVarsOf({ class_id, bg_src }: BannerRecord): object {
    const name = nameOf(class_id);
    return name && !bg_src ? { title: this.getText(`banner.${name}`), icon: BANNERS[name].icon } : {};
  }

  protected open({ bannerid = '', link }: DOMStringMap): void {
    const name = nameOf(bannerid);
    if (name) {
      logTap({ target: BANNERS[name].target });
      BANNERS[name].open();
    } else if (link) {
      logTap({ target: 'promo_link', link });
      openScreenFor(link as PromoLink, 'showPromoLink');
    }
  }
}

const nameOf = (id: string): Name | undefined =>
  id in BANNERS ? (id as Name) : NAMES_WITH_IDS.find((name) => id.includes(name));

const logTap = (tap: object): void => OrrinMobile.logAnalyticsEvent('home', { interface: 'carousel', ...tap });

/** Sends the request, and opens the screen that its answer belongs to. */
function openScreenFor(path: 'load_bosses_new/raid' | PromoLink, caller: string): void {
  load(path, Router.redirect, { ignore_lock: false, req_id: `CarouselView.${caller}` });
}

function showOffers(operation: 'showLimitedTimeOffers' | 'showLimitedQtyOffers' | 'showCrateShop'): void {
  screens.shop()[operation]();
}

function showArena(): void {
  screens.arena().render();
}

function showHitlist(): void {
  screens.fights().showHitlist();
}

function showFactionQuests(): void {
  const id = player().get('faction_id');
  if (id) screens.faction().renderFactionExternal(id, false, false, true);
}
