// Methods that only scripts outside this repository call. The compiler complains if one of them is removed or renamed.
// This file is never run.
import type { FileSystem } from '../framework/file-system';
import type { Framework } from '../framework/index';
import type * as util from '../framework/util';
import type { Router } from './application';
import type * as game from './index';
import type { HeaderModel } from './shell/header/header-model';

/**
 * The check lies in the constraint: each name must be a key of `T`, or the compiler reports an
 * error at its entry. `keyof` leaves out private and protected members, so hiding a method is
 * reported too. For a union such as `BattleArena | FactionWars` it holds only the shared keys, so
 * both classes must have the method. Parameters and results aren't compared, so a changed
 * signature goes unnoticed here.
 */
type Has<T, Operations extends keyof T> = [T, Operations];

/**
 * To keep another method, add its name to the entry of its owner. An entry with `typeof` checks
 * the members of the value itself, such as a plug-in object or the static side of a class; one
 * without it checks the instances. The imports are types only, so this list loads none of these
 * modules.
 */
export type Kept = [
  Has<
    Framework,
    | 'appAttributionLoaded'
    | 'fetchModule'
    | 'fetchModuleByName'
    | 'fillLocalStorage'
    | 'getDeviceModel'
    | 'getDeviceOSAndVersion'
    | 'getDeviceScale'
    | 'getLastRequestID'
    | 'getPlugin'
    | 'pluginExists'
    | 'qWriteKeyChainEntry'
    | 'registerPlugin'
    | 'registerPromise'
    | 'reject'
    | 'resolve'
    | 'setActivityIndicator'
    | 'setFrameworkID'
    | 'setTimerDebugStatus'
    | 'setURLModificationFn'
    | 'setViewAsActive'
    | 'setViewAsActiveWithFunction'
    | 'startTimer'
    | 'stopTimer'
    | 'watchLocalStorage'
  >,
  Has<FileSystem, 'getRootPath' | 'qDeleteFile'>,
  Has<typeof util, 'optionNotFalse'>,
  Has<typeof game.ZEPFirebaseMessaging, 'deleteNotificationData' | 'getNotificationData'>,
  Has<typeof game.ZEPGame, 'isLoggedIn' | 'resetAchievements' | 'showAchievements' | 'showLeaderboards'>,
  Has<typeof game.ZEPImageManager, 'emptyLocalImages'>,
  Has<typeof game.ZEPMedia, 'qStop' | 'qUnload'>,
  Has<typeof game.ZEPRating, 'storeRate'>,
  Has<typeof game.ZEPShare, 'isShareAvailable'>,
  Has<typeof game.ZEPSocial, 'canPostNotification' | 'qPostFBInvite' | 'qPostNotification'>,
  Has<typeof game.ZEPTemplateManager, 'getTemplate'>,
  Has<typeof game.ZEPTimer, 'updateVerboseTimer'>,
  Has<typeof game.ZEPViewManager, 'listActiveViews'>,
  Has<typeof Router, 'cardResponse'>,
  Has<game.User, 'setFTUEPostRenderObject'>,
  Has<HeaderModel, 'setDebugState'>,
  Has<game.HeaderView, 'flashBattleRoyaleNotif'>,
  Has<game.FooterView, 'navInventory' | 'navLand' | 'navQuest' | 'navSquad'>,
  Has<game.GenericResponseView, 'sendResponse'>,
  Has<game.MultiDropdownView, 'destroy_view'>,
  Has<game.BattleArena | game.FactionWars, 'getWarTS'>,
  Has<game.BattleResponseView, 'renderFtueFight'>,
  Has<
    game.ChatEngine,
    | 'deregisterReceiver'
    | 'formatLink'
    | 'getLinkTag'
    | 'getNetworkName'
    | 'getUserName'
    | 'isLoungeEnabled'
    | 'parseGameLinks'
  >,
  Has<game.FactionView, 'showSettings' | 'toggleInfo'>,
  Has<game.HelpView, 'doDisplayHelp'>,
  Has<game.RivalsListView, 'applyRivalFilter' | 'closeRivalFilter' | 'openRivalFilter'>,
  Has<game.ServerSettingsView, 'loginAsGuest'>,
];
