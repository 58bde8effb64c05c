import { screen } from '../../application/navigation/screens';

export const code = screen('invite_share_code_view', 'InviteShareCodeView');
export const input = screen('invite_input_code_view', 'InviteInputCodeView');
export const invites = screen('invite_view', 'InviteView');
export const tip = screen('generals_tip_modal', 'GeneralsTipModal');
