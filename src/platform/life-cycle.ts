// Functions that the app's shell calls, defined in src/boot/main.ts, and events that it sends.

declare global {
  interface Window {
    /** Called when a link opens the app. The attribution service may add `data`. */
    handleOpenURL?(url: string, data?: object): void;
    onDevicePause?(): void;
    onDeviceResume?(): void;
  }

  interface DocumentEventMap {
    /** Sent when the device's services are available. The game starts only then. */
    deviceready: Event;
    pause: Event;
    resume: Event;
  }

  interface WindowEventMap {
    keyboardWillShow: Event & { keyboardHeight: number };
    keyboardDidHide: Event;
  }
}

export {};
