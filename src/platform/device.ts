// Information about the device, and small services of its system.

export interface DeviceInformation {
  /** "iOS", "Android" or "amazon-fireos", in upper or lower case. */
  platform: string;
  model: string;
  version: string;
  manufacturer: string;
  uuid: string;
}

/** Present on devices with the Amazon app store, which distinguishes Fire OS from plain Android. */
export interface AmazonStore {
  present: boolean;
}

export interface BuildVariables {
  appVersion?: string;
  buildNumber?: string;
  isTestLab?: boolean;
}

export interface NetworkInformation {
  /** "none" while offline, another text while connected. */
  connectionType?: string;
  /** Updates `connectionType`, which can be outdated on some systems after a long sleep. */
  refresh?(): void;
}

interface DatePattern {
  pattern: string;
  timezone: string;
  utc_offset: number;
  dst_offset: number;
}

export interface Globalization {
  /** The language set on the device, such as "en-US". */
  language?: string;
  /** The time in the locale's short format, such as "16:05" or "4:05 PM". */
  localTime(): Promise<string | undefined>;
  datePattern(): Promise<DatePattern | undefined>;
}

export interface SplashScreen {
  show(): void;
  hide(): void;
}

export interface StatusBar {
  hide(): void;
}

export interface FullScreen {
  showSystemBars(): void;
  immersiveMode(): void;
}

/** Removes the delay that some web views add to every tap. */
export interface FastTaps {
  attach(body: HTMLElement): void;
}

export interface TextZoom {
  usePreferredTextZoom(follow: boolean): void;
}

/** Hides or shows the bar above the keyboard. Older shells have only the second function. */
export interface Keyboard {
  hideAccessoryBar?(hide: boolean): void;
  hideFormAccessoryBar?(hide: boolean): void;
}

/** The device's back button. The handler replaces the system's own back action. */
export interface BackButton {
  onPress(handler: () => void): void;
}

export interface InAppBrowser {
  open(url: string, target: string, options: string): void;
}

export interface AppControl {
  exit(): void;
}

export interface Dialogs {
  alert(text: string): void;
  confirm(text: string): boolean;
}

export interface Clipboard {
  copy(text: string): Promise<void>;
}
