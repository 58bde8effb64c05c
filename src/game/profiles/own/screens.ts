import { screen } from '../../application/navigation/screens';

export const account = screen('profile_account_sub_view', 'ProfileAccountSubView');
export const stats = screen('profile_stats_sub_view', 'ProfileStatsSubView');
export const vanity = screen('profile_vanity_sub_view', 'ProfileVanitySubView');
