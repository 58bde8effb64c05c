declare module '../../../framework/names' {
  interface ViewKeys {
    footer: 'FooterView';
  }
}

export { FooterView } from './footer-view';
