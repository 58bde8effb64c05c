import type { NoData } from '../../framework/events';

declare module '../../framework/names' {
  interface ViewKeys {
    inline_card: 'InlineCardView';
  }
}

declare module '../../framework/events' {
  interface AppEvents {
    inline_card_dismissed: NoData;
  }
}
