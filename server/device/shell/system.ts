import type {
  AppControl,
  BackButton,
  BuildVariables,
  DeviceInformation,
  Globalization,
} from '../../../src/platform/device';
import { facts, isFireOS, isIos } from './facts';

export const device: DeviceInformation = {
  platform: isIos ? 'iOS' : 'Android',
  model: 'Emulator',
  version: isIos ? '17.4' : '14',
  manufacturer: isIos ? 'Apple' : isFireOS ? 'Amazon' : 'Google',
  uuid: facts.uuid,
};

export const build: BuildVariables = { appVersion: facts.appVersion, buildNumber: facts.buildNumber, isTestLab: false };

/** Returns the offset from UTC in seconds. */
const offsetOn = (date: Date): number => date.getTimezoneOffset() * -60;

export const globalization: Globalization = {
  language: navigator.language,
  // Browsers may put a narrow space before "AM" and "PM". Replace it with a plain one.
  localTime: async () => new Date().toLocaleTimeString([], { timeStyle: 'short' }).replace(/\s/, ' '),
  async datePattern() {
    const now = new Date();
    const standard = Math.min(...[0, 6].map((month) => offsetOn(new Date(now.getFullYear(), month))));
    return {
      pattern: 'M/d/yy, h:mm a',
      timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
      utc_offset: offsetOn(now),
      dst_offset: offsetOn(now) - standard,
    };
  },
};

export const app: AppControl = { exit: () => location.replace('about:blank') };

let onBack = (): void => {};

export const backButton: BackButton = {
  onPress(handler) {
    onBack = handler;
  },
};

export const pressBack = (): void => onBack();
