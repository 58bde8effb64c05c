declare module '../../../framework/names' {
  interface ViewKeys {
    menu: 'MenuView';
    menu_view: 'MenuView';
    quick_menu_view: 'QuickMenuView';
  }
}

export { MenuView } from './menu-view';
export { QuickMenuView } from './quick-menu-view';
