/*
 * Gathers the exports of the game's folders in one module and describes them to the framework as
 * `PageNames`. The first two imports take no names: they are there for what loading them brings.
 */
import './card-table';
import './names.generated';

export * from './account';
export * from './achievements';
export { OrrinMobile } from './application';
export { ContextModel } from './application/navigation/context-model';
export { BadgeManager } from './application/session/badge-manager';
export * from './application/tutorial';
export * from './arming';
export * from './bank';
export * from './battle-pass';
export * from './battle-royale';
export * from './bosses';
export * from './cards';
export * from './chat';
export * from './config';
export * from './daily-quests';
export * from './event-battles';
export * from './factions';
export * from './fights';
export * from './goals';
export * from './leaderboards';
export * from './loot';
export * from './lottery';
export * from './minigames';
export * from './models';
export * from './plugins';
export * from './profiles';
export * from './quests';
export * from './shell';
export * from './shop';
export * from './skills';
export * from './social';
export { ZEPView } from './views/zep-view';

/**
 * The module refers to its own type, so a name exported above joins `PageNames` without a second
 * list to maintain.
 */
type Game = typeof import('./index');
declare module '../framework/names' {
  interface PageNames extends Game {}
}
