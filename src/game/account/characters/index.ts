declare module '../../../framework/names' {
  interface ViewKeys {
    char_detail_view: 'CharDetailView';
    char_select_view: 'CharSelectView';
    legacy_char_select_view: 'LegacyCharSelectView';
  }
}

export { CharDetailView } from './char-detail-view';
export { CharSelectView } from './char-select-view';
export { LegacyCharSelectView } from './legacy-char-select-view';
