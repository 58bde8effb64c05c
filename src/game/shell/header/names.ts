declare module '../../../framework/names' {
  interface ViewKeys {
    header: 'HeaderView';
  }
}

export {};
