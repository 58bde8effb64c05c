import { covers, opens, standIn, standInPanel } from '../shell/stand-in';

declare module '../../framework/names' {
  interface ViewKeys {
    discourse_view: 'DiscourseView';
    forum_view: 'ForumView';
    help_view: 'HelpView';
    server_settings_view: 'ServerSettingsView';
    support_view: 'SupportView';
    tutorial_view: 'TutorialView';
    nps_view: 'NetPromoterScoreView';
  }
}

export const NetPromoterScoreView = standInPanel('Are you enjoying Skarnvald?');
export const DiscourseView = standIn('Forum', { render: opens<[account?: object]>('discourse_view') });
export const ForumView = standIn('Staff', { render: opens('forum_view') });
export const HelpView = standIn('Help', { render: covers<[answer: object]>('help_view') });
export const ServerSettingsView = standIn('My account', { render: opens('server_settings_view') });
export const SupportView = standIn('Support', {
  render: covers<[answer: object]>('support_view'),
  showContact: covers('support_view'),
});
export const TutorialView = standIn('Video tutorials', {
  render: opens<[answer: object]>('tutorial_view', { kind: 'fullscreen' }),
});
