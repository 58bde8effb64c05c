declare module '../../../framework/names' {
  interface ViewKeys {
    settings_view: 'SettingsView';
  }
}

export { SettingsView } from './settings-view';
