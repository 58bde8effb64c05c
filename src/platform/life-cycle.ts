// What the app's shell calls and sends on the page. The page entry puts the functions there.

declare global {
  interface Window {
    /** The app was opened through a link; `data` is what came with it. */
    handleOpenURL?(url: string, data?: object): void;
    onDevicePause?(): void;
    onDeviceResume?(): void;
  }

  interface DocumentEventMap {
    /** The services are there. The page starts the game only now. */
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
