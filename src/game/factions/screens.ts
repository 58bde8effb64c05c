import { screen } from '../application/navigation/screens';

// The pages of a guild, for use in this folder. Other features open them through `faction()`.
export const activity = screen('faction_activity_view', 'FactionActivityView');
export const form = screen('faction_create_view', 'FactionCreateView');
export const members = screen('faction_members_view', 'FactionMembersView');
export const profile = screen('faction_profile_view', 'FactionProfileView');
export const settings = screen('faction_settings_view', 'FactionSettingsView');
