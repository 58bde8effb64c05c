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
import { type PurchaseResult, responseTo } from './result';
import { bankKeeper, crates, inventory, land, loyalty, offers } from './screens';
import { timed } from './upgrade-card';

const TABS = [
  { tab: 'offers', page: 'shop_view' },
  { tab: 'crates', page: 'shop_crate_view' },
  { tab: 'loyalty', page: 'shop_loyalty_view' },
  { tab: 'loot', page: 'shop_loot_view' },
] as const;
type LootTab = 'loot_chest' | 'daily_quest';
/** Where the page of offers opens. */
export type OffersSection = 'limited_time' | 'limited_qty' | null;

/** Where others find what can be bought and what the player owns: each page behind it is a view of its own. */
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

  /** The bank is for players of the apps only. */
  showPiggyBank(): void {
    if (this.framework.currentTarget() === 'web') return;
    load('load_offers_new/', (answer) => {
      this.loadOffers(null, answer);
      bankKeeper().showPiggyBank();
    });
  }

  showCrates(): void {
    this.showCrateShop();
  }

  /** With the id of a reward that is to be had there. */
  showCrateShop(data?: { reward_id?: unknown }): void {
    const open = (answer: CrateList) => {
      this.open('header.shop', 'shop_crate_view', () => crates().render(answer));
      showLinkRewards(answer);
    };
    load('get_crate_list/', open, data?.reward_id ? { data } : {});
  }

  showLoyalty(): void {
    load('load_loyalty/', (answer) => this.open('header.shop', 'shop_loyalty_view', () => loyalty().render(answer)));
  }

  /** On the tab that was open last. */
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
    this.open('header.shop', 'shop_view', () => offers().render(section, answer));
    if (section) OrrinMobile.scrollTo({ scroll_id: '#page_wrapper', target_id: `#${section}_offer_items` });
  }

  // --- what the player owns

  showInventory(): void {
    load('load_inventory_new/1', (answer) => this.loadInventory(answer));
  }

  showLand(): void {
    load('load_land/', (answer) => this.loadLand(answer));
  }

  loadInventory(answer: InventoryAnswer): void {
    this.open('header.inventory', 'inventory_view', () => inventory().render(answer));
    inventory().teach();
  }

  loadLand(answer: LandAnswer): void {
    this.open('header.land', 'land_view', () => land().render(answer));
    land().teach();
  }

  renderLandUpgradeModal(upgrade: UpgradeCost): void {
    inlineCard().render('land_upgrade', timed(upgrade));
  }

  upgradeProperty(id: Numeric): void {
    land().improve(id);
  }

  /** For favor points, at once. */
  quickUpgradeProperty(id: Numeric, price: Numeric): void {
    land().improveNow(id, price);
  }

  renderInventoryUpgradeModal(upgrade: ItemUpgrade): void {
    inlineCard().render('inventory_upgrade', timed(upgrade));
  }

  upgradeInventory(id: Numeric): void {
    inventory().improve(`do_inventory_upgrade/${id}`);
  }

  quickUpgradeInventory(id: Numeric, price: Numeric): void {
    inventory().improve(`do_inventory_quick_upgrade/${id}`, price);
  }

  // --- what came of a purchase

  /** After a purchase in doubt only the server knows what the player has. The open page shows it. */
  async recount(): Promise<void> {
    const pages = [offers(), crates(), loyalty(), inventory(), land()];
    await Promise.all(pages.map((page) => page.recount()));
  }

  /** `stats` are those of the inventory after it, `looks` what is shown in our own way. */
  renderResponse(
    result: PurchaseResult | null | undefined,
    stats?: InventoryStats,
    looks: Partial<PurchaseResponse> = {},
  ): void {
    if (!result) return;
    OrrinMobile.playSoundEffect(refusalIn(result) ? 'general_failure' : 'general_success');
    if (stats) inventory().updateStats(stats);
    showResult({ ...responseTo(result), ...looks });
  }

  private openLoot(tab?: LootTab): void {
    this.open('header.shop', 'shop_loot_view', () => loot().render(tab));
  }

  /** The page draws itself into `#shop_content`. */
  private open(title: TextKey, context: Context, drawPage: () => void): void {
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
