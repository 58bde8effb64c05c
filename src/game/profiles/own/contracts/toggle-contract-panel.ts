import { BottomPanelView, showPlayer } from '../../../shell';
import type { BottomPanelOptions } from '../../../shell/panels/bottom-panel-view';
import { type ViewEvent, view } from '../../../views/zep-view';

interface Options {
  toggle(tap: ViewEvent): Promise<void>;
}

/** The panel that switches an Elite Chieftain off and on, or opens their profile. */
@view<ToggleContractPanel>({
  events: {
    'click #bb_toggle_contract_panel': 'toggleContract',
    'click #bb_view_profile': 'viewProfile',
    'click #bb_close_response_panel': 'close',
  },
})
export class ToggleContractPanel extends BottomPanelView {
  private toggle!: Options['toggle'];
  private friend = '';

  override postInit({ toggle, ...options }: Options & BottomPanelOptions): void {
    super.postInit(options);
    this.toggle = toggle;
  }

  override render(friend: string, disabled: boolean): void {
    this.friend = friend;
    this.drawContent(this.markup('toggle_contract_panel_template', 'toggle_contract_panel', { disabled }));
  }

  async toggleContract(tap: ViewEvent): Promise<void> {
    const isPresent = this.trackPresence();
    await this.toggle(tap);
    if (isPresent()) this.close();
  }

  viewProfile(): void {
    this.close();
    showPlayer(this.friend);
  }
}
