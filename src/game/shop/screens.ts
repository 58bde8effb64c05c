import { screen } from '../application/navigation/screens';

// What lies behind `shop()`, for the shop's own code.
export const bankKeeper = screen('shop_sub_view', 'ShopSubView');
export const crates = screen('crates_view', 'CratesView');
export const inventory = screen('inventory_view', 'InventoryView');
export const land = screen('land_view', 'LandView');
export const loyalty = screen('loyalty_view', 'LoyaltyView');
export const offers = screen('offers_view', 'OffersView');
