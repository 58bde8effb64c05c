import './names.generated';

export * from './config';
export * from './plugins';

type Game = typeof import('./index');
declare module '../framework/names' {
  interface PageNames extends Game {}
}
