// The page's last script. It waits for the device, starts the framework and passes it to the game.
import { source_maps } from '../../settings.json';
import { page, startCrashReports } from '../platform';
import { FrameworkInit } from './framework-init';
import * as lifeCycle from './life-cycle';
import { fitViewport } from './viewport';

// The app's shell, plug-ins and staff tools use these global names.
Object.assign(window, { FrameworkInit, ...lifeCycle, _framework: null });

startCrashReports(window.AppConfig.sentry_settings, new URL(source_maps, location.href).href);
const scalePage = () => {
  window.window_scale = fitViewport();
};
scalePage();
screen.orientation?.addEventListener('change', scalePage);
setTimeout(lifeCycle.hideSplashScreen, 1000);

// Devices send `deviceready` only once, maybe before the page has loaded: listen at once.
if (page.isLocal()) document.addEventListener('DOMContentLoaded', lifeCycle.onDeviceReady);
else {
  document.addEventListener('deviceready', lifeCycle.onDeviceReady);
  document.addEventListener('pause', lifeCycle.onDevicePause);
  document.addEventListener('resume', lifeCycle.onDeviceResume);
}
