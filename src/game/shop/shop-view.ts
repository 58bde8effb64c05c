import $ from 'jquery';
import type { TextKey } from '../../framework/names';
import { enterContext, load, OrrinMobile } from '../application';
import type { Context } from '../application/navigation/contexts';
import { header, inlineCard, loot } from '../application/navigation/screens';
import { showLinkRewards } from '../cards/rewards/link-rewards';
import { type PurchaseResponse, showResult } from '../shell';
import { refusalIn } from '../views/refusals';
import type { Numeric } from '../views/server-values';
import { view, ZEPView } from '../views/zep-view';
import type { CrateList } from './crates/answers';
import type { InventoryAnswer, InventoryStats, ItemUpgrade } from './items/answers';
import type { LandAnswer, UpgradeCost } from './land/answers';
import type { OffersAnswer } from './offers/answers';
import { type PurchaseResult, panelResponseOf } from './result';
import { crates, inventory, land, loyalty, offers, piggyBankView } from './screens';
import { withEndTime } from './upgrade-card';

const TABS = [
  { tab: 'offers', page: 'shop_view' },
  { tab: 'crates', page: 'shop_crate_view' },
  { tab: 'loyalty', page: 'shop_loyalty_view' },
  { tab: 'loot', page: 'shop_loot_view' },
] as const;
type LootTab = 'loot_chest' | 'daily_quest';
/** The section at the top of the offers page. */
export type OffersSection = 'limited_time' | 'limited_qty' | null;

/** Opens the pages of the shop, the inventory and the land. Other features only call this view. */
@view<ShopView>({
  events: {
    'click .show-offers': 'showOffers',
    'click .show-crates': 'showCrates',
    'click .show-loyalty': 'showLoyalty',
    'click .show-loot': 'showLoot',
  },
})
export class ShopView extends ZEPView {
  // --- the shop

  showOffers(): void {
    load('load_offers_new/', (answer) => this.loadOffers(null, answer));
  }

  showLimitedTimeOffers(): void {
    load('load_offers_new/', (answer) => this.loadOffers('limited_time', answer));
  }

  showLimitedQtyOffers(): void {
    load('load_offers_new/', (answer) => this.loadOffers('limited_qty', answer));
  }

  /** Opens the piggy bank over the offers page. It only exists in the apps, not on the web. */
  showPiggyBank(): void {
    if (this.framework.currentTarget() === 'web') return;
    load('load_offers_new/', (answer) => {
      this.loadOffers(null, answer);
      piggyBankView().showPiggyBank();
    });
  }

  showCrates(): void {
    this.showCrateShop();
  }

  /** `reward_id` comes from a link that gives the player a reward. */
  showCrateShop(data?: { reward_id?: unknown }): void {
    const open = (answer: CrateList) => {
      this.openPage('header.shop', 'shop_crate_view', () => crates().render(answer));
      showLinkRewards(answer);
    };
    load('get_crate_list/', open, data?.reward_id ? { data } : {});
  }

  showLoyalty(): void {
    load('load_loyalty/', (answer) =>
      this.openPage('header.shop', 'shop_loyalty_view', () => loyalty().render(answer)),
    );
  }

  /** Opens the tab of the last visit. */
  showLoot(): void {
    this.openLoot();
  }

  showLootChests(): void {
    this.openLoot('loot_chest');
  }

  showDailyQuests(): void {
    this.openLoot('daily_quest');
  }

  loadOffers(section: OffersSection, answer: OffersAnswer): void {
    this.openPage('header.shop', 'shop_view', () => offers().render(section, answer));
    if (section) OrrinMobile.scrollTo({ scroll_id: '#page_wrapper', target_id: `#${section}_offer_items` });
  }

  // --- inventory and land

  showInventory(): void {
    load('load_inventory_new/1', (answer) => this.loadInventory(answer));
  }

  showLand(): void {
    load('load_land/', (answer) => this.loadLand(answer));
  }

  loadInventory(answer: InventoryAnswer): void {
    this.openPage('header.inventory', 'inventory_view', () => inventory().render(answer));
    inventory().guideBeginner();
  }

  loadLand(answer: LandAnswer): void {
    this.openPage('header.land', 'land_view', () => land().render(answer));
    land().guideBeginner();
  }

  renderLandUpgradeModal(upgrade: UpgradeCost): void {
    inlineCard().render('land_upgrade', withEndTime(upgrade));
  }

  upgradeProperty(id: Numeric): void {
    land().upgrade(id);
  }

  /** Upgrades at once, for favor points. */
  quickUpgradeProperty(id: Numeric, price: Numeric): void {
    land().upgradeNow(id, price);
  }

  renderInventoryUpgradeModal(upgrade: ItemUpgrade): void {
    inlineCard().render('inventory_upgrade', withEndTime(upgrade));
  }

  upgradeInventory(id: Numeric): void {
    inventory().upgrade(`do_inventory_upgrade/${id}`);
  }

  quickUpgradeInventory(id: Numeric, price: Numeric): void {
    inventory().upgrade(`do_inventory_quick_upgrade/${id}`, price);
  }

  // --- results of purchases

  /** Loads the open page's state again, after a lost answer for example. */
  async refresh(): Promise<void> {
    const pages = [offers(), crates(), loyalty(), inventory(), land()];
    await Promise.all(pages.map((page) => page.refresh()));
  }

  /** Shows the result of a purchase. `looks` replaces parts of the panel. */
  renderResponse(
    result: PurchaseResult | null | undefined,
    stats?: InventoryStats,
    looks: Partial<PurchaseResponse> = {},
  ): void {
    if (!result) return;
    OrrinMobile.playSoundEffect(refusalIn(result) ? 'general_failure' : 'general_success');
    if (stats) inventory().updateStats(stats);
    showResult({ ...panelResponseOf(result), ...looks });
  }

  private openLoot(tab?: LootTab): void {
    this.openPage('header.shop', 'shop_loot_view', () => loot().render(tab));
  }

  /** Draws the frame of a page. `drawPage` fills its `#shop_content`. */
  private openPage(title: TextKey, context: Context, drawPage: () => void): void {
    header().setTitle(this.getText(title));
    const isTab = TABS.some(({ page }) => page === context);
    const tabs = TABS.filter(({ tab }) => isTab && (tab !== 'loot' || this.framework.config('loot_enabled')));
    const named = tabs.map(({ tab, page }) => ({ tab, name: this.getText(`shop.${tab}`), chosen: page === context }));
    $('#game_content').html(this.markup('shop_template', 'shop', { tabs: named }));
    this.setElement($('#shop_content_wrapper'));
    drawPage();
    enterContext(this, 'inline', context);
  }
}
