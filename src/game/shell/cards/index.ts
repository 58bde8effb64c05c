declare module '../../../framework/names' {
  interface ViewKeys {
    card: 'CardView';
  }
}

export type { Card, CardRequest, CardTable } from './card';
export { drawCard } from './card';
export { CardView, type InjectableView } from './card-view';
export type { Cards } from './cards';
