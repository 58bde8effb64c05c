/**
 * Gathers the support views for import from one place, and ties each view key to a class name.
 */
declare module '../../../framework/names' {
  interface ViewKeys {
    help_view: 'HelpView';
    support_view: 'SupportView';
    tutorial_view: 'TutorialView';
  }
}

export { HelpView } from './help-view';
export { SupportView } from './support-view';
export { TermsAndPrivacyView } from './terms-and-privacy-view';
export { TutorialView } from './tutorial-view';
