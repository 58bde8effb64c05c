import { AppConfig } from './app';

export { AppConfig };

type App = typeof AppConfig;

/** Written while the page runs, or set by hand for development. */
interface FrameworkSwitches {
  build_updated?: boolean;
  remote_updated?: boolean;
  /** Starts without waiting for a connection. */
  allow_offline?: boolean;
  /** Another game server for the web target. */
  base_url_local?: string;
  // These are compared with the texts "true" and "false".
  disable_chat?: string;
  surpress_auto_updates?: string;
  local_storage_managed_mode?: string;
  notify_events?: string;
}

declare module '../../framework/names' {
  interface ConfigTables extends App {
    framework_settings: App['framework_settings'] & FrameworkSwitches;
    base_url?: string;
    server_version?: string;
    show_context?: string;
    supported_lang?: string[];
    display_name?: string;
    disable_native_download?: boolean;
    instructions_settings?: Record<string, { image: string; pages: number }>;
  }
}
