declare module '../../framework/names' {
  interface ViewKeys {
    faction_view: 'FactionView';
  }
}

export { FactionView } from './faction-view';
export * from './later';
