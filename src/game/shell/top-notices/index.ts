declare module '../../../framework/names' {
  interface ViewKeys {
    top_notification: 'TopNotificationView';
  }
}

export { TopNotificationView } from './top-notification-view';
