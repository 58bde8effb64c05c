import type { Framework } from '../../framework/index';
import { platform } from '../../platform';
import type { Push, PushMessage } from '../../platform/push';

/** The part of a push message that the game reads. */
interface PushPayload {
  /** Link to a screen of the game. */
  redirect?: string;
}

/** Permissions in the order of the device's codes. */
const PERMISSIONS = ['notDetermined', 'denied', 'authorized', 'provisional', 'ephemeral'] as const;
type Permission = (typeof PERMISSIONS)[number];

/** Receives push messages, and provides the token that the game server needs to send them. */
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
    push.onTokenRefresh((token) => this.storeToken('onTokenRefresh', token));
    push.getToken().then(
      (token) => this.storeToken('getToken', token),
      (error) => framework.warn('ZEPFirebaseMessaging :: getToken error', { error }),
    );
  }

  /** Stores the message. If it has a link, the game follows it the next time it checks for links. */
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

  /** Returns the permission for push messages. Only iOS has one: other devices reject. */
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

  /** Stores the token. It must not be logged, because anyone who has it can send messages to this device. */
  private storeToken(how: string, token: string): void {
    this.framework.log(`ZEPFirebaseMessaging :: ${how}`);
    this.token = token;
  }
}

/** Returns the payload. Its field depends on the sender. */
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
