declare module '../../../framework/names' {
  interface ViewKeys {
    cross_platform_view: 'CrossPlatformView';
  }
}

export { CrossPlatformView } from './cross-platform-view';
