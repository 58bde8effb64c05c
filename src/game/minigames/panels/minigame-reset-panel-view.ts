import { BottomPanelView } from '../../shell';
import type { BottomPanelOptions } from '../../shell/panels/bottom-panel-view';
import { type ViewEvent, view } from '../../views/zep-view';

interface ResetOptions extends BottomPanelOptions {
  game_view: { resetMinigame(tap: ViewEvent): unknown };
}

/** Asks for confirmation before a game starts over. */
@view<MinigameResetPanelView>({ events: { 'click #minigame_reset': 'reset' } })
export class MinigameResetPanelView extends BottomPanelView {
  private game_view!: ResetOptions['game_view'];

  override postInit(options: ResetOptions): void {
    super.postInit(options);
    this.game_view = options.game_view;
  }

  override render(vars: { msg?: string } = {}): void {
    this.drawContent(this.markup('minigame_reset_panel_template', 'minigame', vars));
  }

  async reset(tap: ViewEvent): Promise<void> {
    await this.game_view.resetMinigame(tap);
    this.close();
  }
}
