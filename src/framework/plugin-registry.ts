/*
 * Keeps values of unknown type in one record and logs each registration, fetch and lookup.
 * Registering a key again replaces the earlier value without a warning.
 */
import type { Logger } from './logger';

/** Holds plug-ins that other code registers under its own keys. */
export class PluginRegistry {
  plugins: Record<string, unknown> = {};

  constructor(private readonly logger: Logger) {}

  registerPlugin(key: string, plugin: unknown): void {
    this.logger.log(`PluginRegistry :: Registering plugin with key [${key}]`);
    this.plugins[key] = plugin;
  }

  getPlugin(key: string): unknown {
    this.logger.log(`PluginRegistry :: Fetching plugin with key [${key}]`);
    return this.plugins[key];
  }

  pluginExists(key: string): boolean {
    // Looks for the key, not the value, so a plug-in registered as undefined still counts as
    // found.
    const found = Object.hasOwn(this.plugins, key);
    this.logger.log(`PluginRegistry :: Plugin with key ${key} ${found ? 'was found' : 'was not found'}`);
    return found;
  }
}
