import './names.generated';

export * from './account';
export { OrrinMobile } from './application';
export { BadgeManager } from './application/badge-manager';
export { ContextModel } from './application/context-model';
export * from './application/tutorial';
export * from './cards';
export * from './config';
export * from './models';
export * from './plugins';
export * from './quests';
export * from './shell';
export * from './skills';
export * from './stand-ins';

type Game = typeof import('./index');
declare module '../framework/names' {
  interface PageNames extends Game {}
}
