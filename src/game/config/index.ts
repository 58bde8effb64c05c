import { AppConfig } from './app';
import { banners } from './banners';
import { chat } from './chat';
import { clan } from './clan';
import { contexts } from './contexts';
import { fights } from './fights';
import { gameServices } from './game-services';
import { games } from './games';
import { general } from './general';
import { images } from './images';
import { lockedFeatures } from './locked-features';
import { notices } from './notices';
import { progress } from './progress';
import { settings } from './settings';
import { sounds } from './sounds';

export { AppConfig };

/** Merged into the application's configuration at the start. Each entry replaces the old one as a whole. */
export const GameConfig = {
  ...general,
  ...settings.links,
  ...games,
  ...contexts,
  ...notices,
  ...fights,
  ...progress,
  ...clan,
  ...chat,
  ...lockedFeatures,
  ...banners,
  ...images,
  ...sounds,
  ...gameServices,
};

type App = typeof AppConfig;
type Game = typeof GameConfig;

/** Switches that are set while the page runs, or by hand during development. */
interface FrameworkSwitches {
  build_updated?: boolean;
  remote_updated?: boolean;
  /** Starts the game without waiting for a connection. */
  allow_offline?: boolean;
  /** URL of another game server, for web pages only. */
  base_url_local?: string;
  // These switches must be the text "true" or "false".
  disable_chat?: string;
  surpress_auto_updates?: string;
  local_storage_managed_mode?: string;
  notify_events?: string;
}

declare module '../../framework/names' {
  interface ConfigTables extends App, Game {
    framework_settings: App['framework_settings'] & FrameworkSwitches;
    /** Oldest app version that can join the battle royale. */
    battle_royale_config: Game['battle_royale_config'] & { minimum_version?: string };
    base_url?: string;
    server_version?: string;
    show_context?: string;
    supported_lang?: string[];
    disable_native_download?: boolean;
    instructions_settings?: Record<string, { image: string; pages: number }>;
  }
}
