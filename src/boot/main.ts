// The page's last script. It waits for the device, starts a framework and hands it to the game.
import { source_maps } from '../../settings.json';
import { page, startCrashReports } from '../platform';
import { FrameworkInit } from './framework-init';
import * as lifeCycle from './life-cycle';
import { fitViewport } from './viewport';

// The shell, the plug-ins and the staff's tools reach these by name.
Object.assign(window, { FrameworkInit, ...lifeCycle, _framework: null });

startCrashReports(window.AppConfig.sentry_settings, new URL(source_maps, location.href).href);
const scalePage = () => {
  window.window_scale = fitViewport();
};
scalePage();
screen.orientation?.addEventListener('change', scalePage);
setTimeout(lifeCycle.hideSplashScreen, 1000);

// The device may be ready before the page is, and says so once.
if (page.isLocal()) document.addEventListener('DOMContentLoaded', lifeCycle.onDeviceReady);
else {
  document.addEventListener('deviceready', lifeCycle.onDeviceReady);
  document.addEventListener('pause', lifeCycle.onDevicePause);
  document.addEventListener('resume', lifeCycle.onDeviceResume);
}
