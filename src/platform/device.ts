// What the device tells about itself, and the small services of its system.

export interface DeviceInformation {
  /** "iOS", "Android" or "amazon-fireos", in any mix of capitals. */
  platform: string;
  model: string;
  version: string;
  manufacturer: string;
  uuid: string;
}

/** Present on devices with the Amazon app store; tells Fire OS from plain Android. */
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
  /** Some systems keep an old type after a long sleep until asked to look again. */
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
  /** The locale's short time text: hours and minutes joined by ":", then maybe a blank and the day period. */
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

/** Takes away the delay that some web views put between a touch and its tap. */
export interface FastTaps {
  attach(body: HTMLElement): void;
}

export interface TextZoom {
  usePreferredTextZoom(follow: boolean): void;
}

/** Passing false keeps the bar shown. Older shells know only the second name. */
export interface Keyboard {
  hideAccessoryBar?(hide: boolean): void;
  hideFormAccessoryBar?(hide: boolean): void;
}

/** The shell's back button; `onPress` takes the place of the system's own back action. */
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
