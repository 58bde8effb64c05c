/** A push message from the device. The field that holds the payload depends on the sender. */
export interface PushMessage {
  'gcm.notification.data'?: string;
  data?: string;
  redirect?: string;
  [field: string]: unknown;
}

export interface Push {
  onMessage(handler: (message: PushMessage) => void): void;
  onBackgroundMessage(handler: (message: PushMessage) => void): void;
  onTokenRefresh(handler: (token: string) => void): void;
  getToken(): Promise<string>;
  setBadge(count: number): void;
  /** iOS only: 0 not determined, 1 denied, 2 authorized, 3 provisional, 4 ephemeral. */
  permissionStatus?(): Promise<number>;
  requestPermission?(): Promise<unknown>;
}
