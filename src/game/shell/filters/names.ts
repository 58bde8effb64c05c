declare module '../../../framework/names' {
  interface ViewKeys {
    filter_view: 'FilterView';
    trophy_filter_view: 'FilterView';
  }
}

export {};
