import type { Platform } from '../platform';
import type { Framework } from './index';
import type { ConfigTable, ConfigTables } from './names';

/** Gets the framework ready for the game: checks the connection, loads and updates content, and starts plug-ins. */
export async function qInit(framework: Framework, appConfig: ConfigTable): Promise<true> {
  framework.log('Framework :: qInit');
  framework.loadConfigValues(appConfig);
  if (framework.isFlagSet('active_monitor') || framework.config('framework.debug')) framework.activeMonitor();

  setActivityIndicator('Checking Connection...');
  await framework.qCheckConnection();

  setActivityIndicator('Initializing, please wait...');
  await framework.qInitFileSystem();
  await framework.qLinkAssetFiles(setActivityIndicator);

  setActivityIndicator('Updating Content...');
  useLoadedConfig(framework);
  await framework.qUpdate(setActivityIndicator);

  setActivityIndicator('Loading Game...');
  await framework.qLoadOptionalModules(framework);

  setActivityIndicator();
  framework.initializeVariables();
  return true;
}

/** Switches to the configuration of the game script that was just loaded, and adds what this start has found out. */
function useLoadedConfig(framework: Framework): void {
  const table = framework.parseNameSpaces('AppConfig') as ConfigTables & ConfigTable;
  const settings = table.framework_settings;
  const localServer = framework.config('framework.base_url_local');
  if (localServer && !framework.isNativeApp()) settings.base_url = localServer;
  settings.local_only = framework.config('framework.local_only');
  settings.build_updated = framework.config('framework.build_updated');
  settings.remote_updated = framework.config('framework.remote_updated');
  framework.loadConfigValues(table);
}

/** Waits until the device is online. Never rejects. */
export function qCheckConnection(framework: Framework): Promise<true> {
  if (framework.config('framework.allow_offline') || framework.isConnected()) return Promise.resolve(true);
  return new Promise((resolve) => {
    let hasWarned = false;
    const timer = setInterval(() => {
      if (framework.isConnected()) {
        clearInterval(timer);
        resolve(true);
      } else if (!hasWarned) {
        hasWarned = true;
        const advice = 'An internet connection is required, please check your settings.';
        setActivityIndicator('No Connection Detected', advice);
      }
    }, 250);
  });
}

/** Returns true if the device or the web view reports a connection, or if neither can tell. */
export function isConnected(platform: Platform): boolean {
  const type = platform.network?.connectionType;
  const online: boolean | undefined = navigator.onLine;
  if (type === undefined) return online ?? true;
  return type !== 'none' || online === true;
}

/** Shows texts in the loading panel. Without any, the panel is hidden. */
export function setActivityIndicator(text?: string | false, detail?: string | false): void {
  const panel = document.getElementById('framework_loading_panel');
  const line = document.getElementById('framework_loading_text');
  const detailLine = document.getElementById('framework_loading_text_detail');
  if (!panel || !line || !detailLine) return;
  panel.hidden = !text && !detail;
  if (panel.hidden) return;
  if (text) line.textContent = text;
  detailLine.textContent = detail || '';
}

interface LocalTime {
  time: string;
  hour: number;
  minute: number;
  /** For example "AM" or "PM". Locales with a 24-hour clock have none. */
  period?: string;
}

/** Resolves with false if reading the time fails. On devices without this service, it never settles: don't await it. */
export function qGetLocalTime(platform: Platform): Promise<LocalTime | false> {
  return new Promise((resolve) => {
    platform.globalization?.localTime().then(
      (text) => text && resolve(readTime(text)),
      () => resolve(false),
    );
  });
}

function readTime(text: string): LocalTime {
  const [time = '', period] = text.split(' ');
  const [hour = Number.NaN, minute = Number.NaN] = time.split(':').map((part) => Number.parseInt(part, 10));
  return { time, hour, minute, ...(period && { period }) };
}

export interface LocalTimezone {
  pattern: string;
  timezone: string;
  utc_offset: number;
  dst_offset: number;
}

/** Resolves with false, or never, in the same cases as `qGetLocalTime`. */
export function qGetLocalTimezone(platform: Platform): Promise<LocalTimezone | false> {
  return new Promise((resolve) => {
    platform.globalization?.datePattern().then(
      (answer) => {
        if (!answer) return;
        const { pattern, timezone, utc_offset, dst_offset } = answer;
        resolve({ pattern, timezone, utc_offset, dst_offset });
      },
      () => resolve(false),
    );
  });
}
