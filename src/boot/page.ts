import type { Framework } from '../framework/index';
import type { ConfigTable, ConfigTables } from '../framework/names';
import type { Orrin } from '../game/application';

export type AppConfig = ConfigTables & ConfigTable;

declare global {
  interface Window {
    AppConfig: AppConfig;
    OrrinMobile: Orrin;
    /** The framework that was started; null before. */
    _framework: Framework | null;
    /** How much larger the screen is than the one that the game is drawn for. */
    window_scale: number;
    isAppBackgrounded: boolean;
    /** Set by the game once its first home screen is up. */
    hasBootedAppHome: boolean;
  }
}
