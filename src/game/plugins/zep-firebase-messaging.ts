import type { Framework } from '../../framework/index';
import { platform } from '../../platform';
import type { Push, PushMessage } from '../../platform/push';

/** What the game reads of a message. */
interface PushPayload {
  /** A link into the game. */
  redirect?: string;
}

/** By the device's code. */
const PERMISSIONS = ['notDetermined', 'denied', 'authorized', 'provisional', 'ephemeral'] as const;
type Permission = (typeof PERMISSIONS)[number];

/** Push messages, and the token under which the game server sends them to this device. */
class Messaging {
  framework!: Framework;
  private push?: Push;
  private token: string | null = null;
  private payload: PushPayload | null = null;

  init(framework: Framework): void {
    this.framework = framework;
    const target = framework.currentTarget();
    if (target !== 'ios' && target !== 'android') return;
    const { push } = platform;
    if (!push) return;
    this.push = push;
    push.onMessage((message) => this.receive('onMessage', message));
    push.onBackgroundMessage((message) => this.receive('onBackgroundMessage', message));
    push.onTokenRefresh((token) => this.keepToken('onTokenRefresh', token));
    push.getToken().then(
      (token) => this.keepToken('getToken', token),
      (error) => framework.warn('ZEPFirebaseMessaging :: getToken error', { error }),
    );
  }

  /** A link in the message waits in storage until the game next follows links. */
  handlePayload(message: PushMessage): void {
    this.payload = payloadOf(message);
    const { redirect } = this.payload;
    if (redirect) window.handleOpenURL?.(redirect);
  }

  getNotificationData(): PushPayload | null {
    return this.payload;
  }

  deleteNotificationData(): void {
    this.payload = null;
  }

  getDeviceToken(): string | null {
    return this.token;
  }

  clearNotificationBadge(): void {
    this.push?.setBadge(0);
  }

  /** Only iOS asks the player for permission; elsewhere this rejects. */
  async checkPushNotifsIosStatus(): Promise<Permission | undefined> {
    if (!this.push?.permissionStatus) throw new Error('this device has no permission for push messages');
    return PERMISSIONS[await this.push.permissionStatus()];
  }

  askPushNotifsIos(): void {
    this.push?.requestPermission?.().then(
      (answer) => this.framework.log(`ZEPFirebaseMessaging :: requestPermission ${JSON.stringify(answer)}`),
      (error) => this.framework.warn('ZEPFirebaseMessaging :: requestPermission error', { error }),
    );
  }

  private receive(how: string, message: PushMessage): void {
    this.framework.log(`ZEPFirebaseMessaging :: ${how} ${JSON.stringify(message)}`);
    this.handlePayload(message);
  }

  /** Whoever has the token can write to this device, so it stays out of the log. */
  private keepToken(how: string, token: string): void {
    this.framework.log(`ZEPFirebaseMessaging :: ${how}`);
    this.token = token;
  }
}

/** Which field holds the payload depends on the sender. */
function payloadOf(message: PushMessage): PushPayload {
  const text = message['gcm.notification.data'] || message.data;
  if (!text) return message;
  try {
    return JSON.parse(text) ?? {};
  } catch {
    return {};
  }
}

export const ZEPFirebaseMessaging = new Messaging();
