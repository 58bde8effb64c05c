import type { Framework } from '../framework/index';
import type { ConfigTable, ConfigTables } from '../framework/names';
import type { Orrin } from '../game/application';

export type AppConfig = ConfigTables & ConfigTable;

declare global {
  interface Window {
    AppConfig: AppConfig;
    OrrinMobile: Orrin;
    /** The running framework, or null before it has started. */
    _framework: Framework | null;
    /** Scale at which the game fits the screen. At 1, it takes up 320 x 568 points. */
    window_scale: number;
    isAppBackgrounded: boolean;
    /** Set by the game when it has shown the first home screen. */
    hasBootedAppHome: boolean;
  }
}
