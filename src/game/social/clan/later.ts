import { opens, opensAnswer, standIn } from '../../shell/stand-in';

declare module '../../../framework/names' {
  interface ViewKeys {
    clan_view: 'ClanView';
  }
}

export const ClanView = standIn('Clan', {
  loadInvite: opensAnswer('squad_view'),
  loadSquad: opensAnswer('captains_view'),
  showCaptains: opens('captains_view'),
  showInvite: opens('squad_view'),
  showReferrals: opens('referrals_view'),
  showFtueInvites: opens('squad_view'),
});
