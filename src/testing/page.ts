import { inject, vi } from 'vitest';
import type { Framework } from '../framework/index';
import { AppConfig, GameConfig } from '../game/config';
import * as plugins from '../game/plugins';
import type { Platform } from '../platform';
import type { DeviceInformation } from '../platform/device';

/** The plug-ins that draw. Others are started by their own tests. */
const PLUGINS = ['zep_view_manager', 'zep_timer', 'zep_template_manager', 'zep_language', 'zep_image_manager'];

/** For a test that needs some device: `openPage({ device: phone })`. */
export const phone: DeviceInformation = {
  platform: 'Android',
  model: 'Pixel',
  version: '14',
  manufacturer: 'Google',
  uuid: 'device-7',
};

let opened = 0;

/**
 * The page as the game finds it after the start, with the real templates and texts and an empty body:
 *
 *   const framework = await openPage();
 *
 * Each call begins anew: what an earlier test subscribed, kept, stored or locked is gone. `device` are
 * the services of the app's shell; without them the page is in a plain browser.
 */
export async function openPage(device?: Platform): Promise<Framework> {
  leavePage();
  document.body.innerHTML = `<div id="template_container" hidden>${decodeURIComponent(inject('templates'))}</div>`;

  const framework = await newFramework();
  framework.loadConfigValues({ ...AppConfig, ...GameConfig, framework_modules: PLUGINS });
  const server = vi.spyOn(window, 'fetch').mockResolvedValue(Response.json(inject('language')));
  await framework.qLoadOptionalModules(framework);
  server.mockRestore();
  window.deviceShell = device;
  return framework;
}

function leavePage(): void {
  for (const view of plugins.ZEPViewManager.persistent_views.values()) view.clean();
  clearTimeout(plugins.ZEPTimer.ticker);
  // The plug-ins are single objects that outlive a test: their fields start over.
  for (const plugin of Object.values(plugins)) {
    if (typeof plugin === 'object') Object.assign(plugin, new (plugin.constructor as new () => object)());
  }
  localStorage.clear();
  window.deviceShell = undefined;
}

/** The framework's modules are made when its script runs, so another address gives another framework. */
async function newFramework(): Promise<Framework> {
  const script: typeof import('../framework/index') = await import(
    /* @vite-ignore */ `../framework/index.ts?page=${++opened}`
  );
  window.framework = script.framework;
  return script.framework;
}
