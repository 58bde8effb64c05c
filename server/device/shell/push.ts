import type { Push, PushMessage } from '../../../src/platform/push';
import { facts, isIos } from './facts';
import { logAction } from './log-action';

const ignore = (): void => {};
let onMessage: (message: PushMessage) => void = ignore;
let onBackgroundMessage = onMessage;
let permission = 0;

export const push: Push = {
  onMessage(handler) {
    onMessage = handler;
  },
  onBackgroundMessage(handler) {
    onBackgroundMessage = handler;
  },
  onTokenRefresh: ignore,
  getToken: async () => `push-${facts.uuid}`,
  setBadge: (count) => logAction('badge', count),
  ...(isIos && {
    permissionStatus: async () => permission,
    async requestPermission() {
      permission = 2;
      return true;
    },
  }),
};

export const receiveMessage = (message: PushMessage): void => onMessage(message);
export const openMessage = (message: PushMessage): void => onBackgroundMessage(message);
