import $ from 'jquery';
import { inject, vi } from 'vitest';
import { Framework } from '../framework/index';
import { AppConfig, GameConfig } from '../game/config';
import * as plugins from '../game/plugins';
import type { Platform } from '../platform';
import type { DeviceInformation } from '../platform/device';
import { ignoreOpenRequests } from './server';

/** Plug-ins that screens need. Tests of other plug-ins start those themselves. */
const PLUGINS = ['zep_view_manager', 'zep_timer', 'zep_template_manager', 'zep_language', 'zep_image_manager'];

/** A device for tests that need one: `openPage({ device: phone })`. */
export const phone: DeviceInformation = {
  platform: 'Android',
  model: 'Pixel',
  version: '14',
  manufacturer: 'Google',
  uuid: 'device-7',
};

/**
 * Opens an empty page with the real templates and texts, as the game finds it at the start:
 *
 *   const framework = await openPage();
 *
 * Each call removes everything that earlier tests have stored or subscribed to. `device` has the services of the app.
 * Without it, the page runs in a plain browser.
 */
export async function openPage(device?: Platform): Promise<Framework> {
  leavePage();
  document.body.innerHTML = `<div id="template_container" hidden>${decodeURIComponent(inject('templates'))}</div>`;

  const framework = new Framework();
  window.framework = framework;
  framework.loadConfigValues({ ...AppConfig, ...GameConfig, framework_modules: PLUGINS });
  const server = vi.spyOn(window, 'fetch').mockResolvedValue(Response.json(inject('language')));
  await framework.qLoadOptionalModules(framework);
  server.mockRestore();
  window.deviceShell = device;
  return framework;
}

/** Cleans up after a test, since all tests run on the same page. */
export function leavePage(): void {
  for (const view of plugins.ZEPViewManager.persistent_views.values()) view.clean();
  // Plug-ins are shared by all tests, so reset their fields.
  for (const plugin of Object.values(plugins)) {
    if (typeof plugin === 'object') Object.assign(plugin, new (plugin.constructor as new () => object)());
  }
  $(document).off();
  $(window).off();
  for (const end of cleanups.splice(0)) end();
  ignoreOpenRequests();
  localStorage.clear();
  window.deviceShell = undefined;
}

/** Functions that end the timers and listeners of a test. The game never ends them itself. */
const cleanups: (() => void)[] = [];
function withCleanup<F extends CallableFunction>(
  start: F,
  end: (started: number, args: [string, () => void]) => void,
): F {
  return new Proxy(start, {
    apply(_, scope, args: [string, () => void]) {
      const started = Reflect.apply(start, scope, args);
      cleanups.push(() => end(started, args));
      return started;
    },
  });
}
window.setTimeout = withCleanup(window.setTimeout, window.clearTimeout);
window.setInterval = withCleanup(window.setInterval, window.clearInterval);
for (const target of [window, document]) {
  target.addEventListener = withCleanup(target.addEventListener, (_, args) => target.removeEventListener(...args));
}

/** Texts that templates have used but their sections lack. On the screen, they are simply missing. */
export const missingTexts: string[] = [];
const templates = plugins.ZEPTemplateManager;
const draw = templates.html;
templates.html = (id, vars = []) => {
  const { game_lang }: { game_lang?: object } = Object.assign({}, ...[vars].flat());
  const texts = new Proxy(game_lang ?? {}, {
    has(known, key) {
      if (!(key in known)) missingTexts.push(`${String(key)} (${id})`);
      return key in known;
    },
  });
  return draw.call(templates, id, [vars, { game_lang: texts }].flat());
};

// The default of one second is too short on a busy machine.
const { waitFor } = vi;
vi.waitFor = (expectation, options = 30_000) => waitFor(expectation, options);
