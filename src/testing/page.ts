import $ from 'jquery';
import { inject, vi } from 'vitest';
import { Framework } from '../framework/index';
import { AppConfig, GameConfig } from '../game/config';
import * as plugins from '../game/plugins';
import type { Platform } from '../platform';
import type { DeviceInformation } from '../platform/device';
import { forget } from './server';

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

  const framework = new Framework();
  window.framework = framework;
  framework.loadConfigValues({ ...AppConfig, ...GameConfig, framework_modules: PLUGINS });
  const server = vi.spyOn(window, 'fetch').mockResolvedValue(Response.json(inject('language')));
  await framework.qLoadOptionalModules(framework);
  server.mockRestore();
  window.deviceShell = device;
  return framework;
}

/** All tests run on one page. Here ends what the last one has set going on it. */
export function leavePage(): void {
  for (const view of plugins.ZEPViewManager.persistent_views.values()) view.clean();
  // The plug-ins are single objects that outlive a test: their fields start over.
  for (const plugin of Object.values(plugins)) {
    if (typeof plugin === 'object') Object.assign(plugin, new (plugin.constructor as new () => object)());
  }
  $(document).off();
  $(window).off();
  for (const end of running.splice(0)) end();
  forget();
  localStorage.clear();
  window.deviceShell = undefined;
}

/** The game's timers and listeners live as long as its page, and it ends none of them itself. */
const running: (() => void)[] = [];
function ending<F extends CallableFunction>(start: F, end: (started: number, args: [string, () => void]) => void): F {
  return new Proxy(start, {
    apply(_, scope, args: [string, () => void]) {
      const started = Reflect.apply(start, scope, args);
      running.push(() => end(started, args));
      return started;
    },
  });
}
window.setTimeout = ending(window.setTimeout, window.clearTimeout);
window.setInterval = ending(window.setInterval, window.clearInterval);
for (const target of [window, document]) {
  target.addEventListener = ending(target.addEventListener, (_, args) => target.removeEventListener(...args));
}

/** What templates have asked for since the last look. On the screen such a text is nothing, without a word. */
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

// On a busy machine a second is soon over.
const { waitFor } = vi;
vi.waitFor = (expectation, options = 30_000) => waitFor(expectation, options);
