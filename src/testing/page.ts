import type { Framework } from '../framework/index';
import { ZEPViewManager } from '../game/plugins';
import type { Platform } from '../platform';

const PLUGINS = ['zep_view_manager'];

let opened = 0;

/**
 * The page as a player finds it after the start, with an empty body. Each call begins anew: whatever an
 * earlier test subscribed, kept or locked is gone. `device` are the services of the app's shell, if any.
 */
export async function openPage(device?: Platform): Promise<Framework> {
  for (const view of ZEPViewManager.persistent_views.values()) view.clean();
  ZEPViewManager.persistent_views.clear();
  ZEPViewManager.active_views.clear();
  document.body.replaceChildren();
  localStorage.clear();
  window.deviceShell = device;

  const framework = await newFramework();
  framework.loadConfigValues({ framework_modules: PLUGINS });
  await framework.qLoadOptionalModules(framework);
  return framework;
}

/** The framework's modules are made when its script runs, so another address gives another framework. */
async function newFramework(): Promise<Framework> {
  const script: typeof import('../framework/index') = await import(
    /* @vite-ignore */ `../framework/index.ts?page=${++opened}`
  );
  window.framework = script.framework;
  return script.framework;
}
