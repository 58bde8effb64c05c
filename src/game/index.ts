import './names.generated';

export { ContextModel } from './application/context-model';
export * from './config';
export * from './plugins';
export * from './stand-ins';

type Game = typeof import('./index');
declare module '../framework/names' {
  interface PageNames extends Game {}
}
