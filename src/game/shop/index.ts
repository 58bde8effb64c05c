declare module '../../framework/names' {
  interface ViewKeys {
    crates_view: 'CratesView';
    inventory_view: 'InventoryView';
    land_view: 'LandView';
    offers_view: 'OffersView';
    shop_sub_view: 'ShopSubView';
    loyalty_view: 'LoyaltyView';
    shop_view: 'ShopView';
  }
}

export { CratesView } from './crates/crates-view';
export { InventoryItemView } from './items/inventory-item-view';
export { InventoryView } from './items/inventory-view';
export { VitalItemView } from './items/vital-item-view';
export { LandItemView } from './land/land-item-view';
export { LandView } from './land/land-view';
export { LoyaltyView } from './loyalty/loyalty-view';
export { BundleSaleView } from './offers/bundle-sale-view';
export { OffersView } from './offers/offers-view';
export { ShopSubView } from './offers/shop-sub-view';
export { ShopView } from './shop-view';
