import { BottomPanelView } from '../../shell';
import type { BottomPanelOptions } from '../../shell/panels/bottom-panel-view';
import { type ViewEvent, view } from '../../views/zep-view';
import type { ProfileModalView } from './profile-modal-view';

interface Options {
  modal_view: Pick<ProfileModalView, 'model' | 'dropAllyConfirmation'>;
}

/** Asks for confirmation before an ally is removed from the player's clan. */
@view<ProfileDropConfirmationPanelView>({
  events: { 'click #bb_drop_ally': 'dropAlly', 'click #bb_close_response_panel': 'close' },
})
export class ProfileDropConfirmationPanelView extends BottomPanelView {
  private modal!: Options['modal_view'];

  override postInit({ modal_view, ...options }: Options & BottomPanelOptions): void {
    super.postInit(options);
    this.modal = modal_view;
  }

  override render(): void {
    const { name } = this.modal.model.attributes;
    this.drawContent(this.markup('profile_confirm_panel_template', ['defense_panel', 'panel'], { name }));
  }

  async dropAlly(tap: ViewEvent): Promise<void> {
    const isPresent = this.trackPresence();
    await this.modal.dropAllyConfirmation(tap);
    if (isPresent()) this.close();
  }
}
