/**
 * Registers the accounts screen's view key and exports both views.
 */
declare module '../../../framework/names' {
  interface ViewKeys {
    server_settings_view: 'ServerSettingsView';
  }
}

export { SecureAccountView } from './secure-account-view';
export { ServerSettingsView } from './server-settings-view';
