import type { Framework } from '../framework/index';
import { CONTENT_FILES, CONTENT_FOLDERS, CONTENT_INCOMPLETE, page, platform } from '../platform';
import { read, report, takeFlag, write } from './early-services';
import type { AppConfig } from './page';

/** Whether the app's packaged framework runs, or one from a content update. */
type Mode = 'local' | 'updated';
type BootFunction = (framework: Framework, mode: Mode) => void;

export const FrameworkInit = {
  boot(appConfig: AppConfig, bootFunction: BootFunction): void {
    const settings = appConfig.framework_settings;
    settings.build_updated = needsRebuild();
    // A browser has no data folder, so only the packaged framework can run there.
    if (takeFlag('force_local_only') || !platform.files?.dataDirectory) settings.local_only = true;
    if (takeFlag('remote_updated')) settings.remote_updated = true;

    const mode = settings.build_updated || settings.local_only ? 'local' : 'updated';
    start(mode, appConfig, bootFunction).catch((failure) => restartFromPackage(mode, String(failure)));
  },
};

/** Returns whether the data folders hold files of another build, or are incomplete after an interruption. */
function needsRebuild(): boolean {
  return recordBuild() || read(CONTENT_INCOMPLETE) === 'true';
}

/** Records the app's build. Returns whether it is another one than at the last start. */
function recordBuild(): boolean {
  const { appVersion, buildNumber } = platform.build ?? {};
  if (!appVersion || !buildNumber) return false;
  if (read('current_version') === appVersion && read('build_version') === buildNumber) return false;
  // The flag is set first. It stays until the new build's files are in place, even if that takes several starts.
  if (write(CONTENT_INCOMPLETE, 'true')) {
    write('current_version', appVersion);
    write('build_version', buildNumber);
  }
  return true;
}

async function start(mode: Mode, appConfig: AppConfig, bootFunction: BootFunction): Promise<void> {
  if (mode === 'updated') await loadUpdatedFramework();
  const { framework } = window;
  if (!framework) throw `undefined_${mode}_framework`;
  try {
    await framework.qInit(appConfig);
  } catch (reason) {
    throw `unable_to_init_${mode}_framework ${reason}`;
  }
  try {
    bootFunction(framework, mode);
  } catch (exception) {
    throw `unable_to_boot_${mode}_framework ${exception}`;
  }
}

async function loadUpdatedFramework(): Promise<void> {
  const container = document.getElementById('framework_code_container');
  if (!container) throw 'unable_to_source_container';
  await new Promise((resolve) => setTimeout(resolve, 50));
  // If the updated script fails halfway, the updated game must not run with the packaged framework.
  window.framework = undefined;
  const script = Object.assign(document.createElement('script'), { id: 'framework_script', src: updatedFramework() });
  await new Promise((resolve, reject) => {
    script.onload = resolve;
    script.onerror = () => reject(`unable_to_load_framework ${script.src}`);
    container.replaceChildren(script);
  });
}

function updatedFramework(): string {
  const address = `${platform.files?.dataDirectory}${CONTENT_FOLDERS.js}/${CONTENT_FILES.framework.name}`;
  return page.isLocal() ? address.replace(/^file:\/\//, `${location.origin}/local-filesystem`) : address;
}

/** Reloads the page, which then uses the packaged framework and skips content updates. */
function restartFromPackage(mode: Mode, failure: string): void {
  if (mode === 'local') report('Unable to boot', failure, 'boot');
  setInterval(() => {
    write('force_local_only', 'true');
    report('Attempting hard app reload', failure, 'boot');
    page.reload();
  }, 1000);
}
