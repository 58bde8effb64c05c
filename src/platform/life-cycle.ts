// What the app's shell calls and sends on the page. The page entry puts the functions there.

declare global {
  interface Window {
    /** The app was opened through a link; `data` is what came with it. */
    handleOpenURL?(url: string, data?: object): void;
    onDevicePause?(): void;
    onDeviceResume?(): void;
  }

  interface WindowEventMap {
    keyboardWillShow: Event & { keyboardHeight: number };
    keyboardDidHide: Event;
  }
}

export {};
