import { covers, fills, opens, standIn, standInPanel } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    char_select_view: 'CharSelectView';
    discourse_view: 'DiscourseView';
    forum_view: 'ForumView';
    help_view: 'HelpView';
    legacy_char_select_view: 'LegacyCharSelectView';
    server_settings_view: 'ServerSettingsView';
    support_view: 'SupportView';
    tutorial_view: 'TutorialView';
    nps_view: 'NetPromoterScoreView';
  }
}
declare module '../../framework/names' {
  interface SharedObjects {
    char_data: object;
  }
}

export const NetPromoterScoreView = standInPanel('Are you enjoying Skarnvald?');
export const CharSelectView = standIn('Choose your character', { render: opens<[answer: object | false]>() });
export const DiscourseView = standIn('Forum', { render: opens<[account?: object]>('discourse_view') });
export const ForumView = standIn('Staff', { render: opens('forum_view') });
export const HelpView = standIn('Help', { render: covers<[answer: object]>('help_view') });
export const LegacyCharSelectView = standIn('Change Character', {
  render: fills<[answer: { char_data?: object }]>('#profile_modal_contents'),
});
export const ServerSettingsView = standIn('My account', { render: opens('server_settings_view') });
export const SupportView = standIn('Support', {
  render: covers<[answer: object]>('support_view'),
  showContact: covers('support_view'),
});
export const TutorialView = standIn('Video tutorials', {
  render: opens<[answer: object]>('tutorial_view', { kind: 'fullscreen' }),
});
