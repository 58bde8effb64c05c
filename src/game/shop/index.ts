declare module '../../framework/names' {
  interface ViewKeys {
    shop_view: 'ShopView';
  }
}

export * from './later';
export { ShopView } from './shop-view';
