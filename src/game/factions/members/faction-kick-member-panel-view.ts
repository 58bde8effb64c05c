import { inlineCard } from '../../application/navigation/screens';
import { BottomPanelView, showPlayer } from '../../shell';
import { view } from '../../views/zep-view';

declare module '../../../framework/names' {
  interface ViewKeys {
    faction_kick_member_panel_view: 'FactionKickMemberPanelView';
  }
}

/** Actions for a member whom the player may remove from the guild. */
@view<FactionKickMemberPanelView>({
  events: {
    'click #bb_view_profile': 'viewProfile',
    'click #bb_remove_member': 'showRemoveMemberConfirmation',
    'click #bb_close_panel': 'close',
  },
})
export class FactionKickMemberPanelView extends BottomPanelView {
  private member_uid = '';

  override render({ uid = '', name }: { uid?: string; name?: string }): void {
    this.member_uid = uid;
    this.drawContent(this.markup('faction_kick_member_panel_template', 'faction', { name }));
  }

  viewProfile(): void {
    this.close();
    showPlayer(this.member_uid);
  }

  showRemoveMemberConfirmation(): void {
    this.close();
    inlineCard().render('faction_remove_member_confirmation_modal', { member_uid: this.member_uid }, true);
  }
}
