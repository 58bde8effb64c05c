import { screen } from '../application/navigation/screens';

// The shop's pages, for the shop's own code. Other features call `shop()`.
export const piggyBankView = screen('shop_sub_view', 'ShopSubView');
export const crates = screen('crates_view', 'CratesView');
export const inventory = screen('inventory_view', 'InventoryView');
export const land = screen('land_view', 'LandView');
export const loyalty = screen('loyalty_view', 'LoyaltyView');
export const offers = screen('offers_view', 'OffersView');
