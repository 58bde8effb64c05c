import { view, ZEPView } from '../../views/zep-view';

const PANEL_DURATION_MS = 3000;

/** The story that new players see before they sign in. A tap skips to the next panel. */
@view<StoryBoardView>({
  id: 'story_board_container',
  className: 'absolute inset-0 bg-black',
  events: { click: 'updateStoryBoard' },
})
export class StoryBoardView extends ZEPView {
  private panel = 0;
  private next?: ReturnType<typeof setTimeout>;

  override render(): void {
    const images = {
      image_0: this.getImage('intro_01_bg'),
      image_1: this.getImage('intro_02_bg'),
      image_2: this.getImage('intro_03_bg'),
      image_3: this.getImage('intro_04_bg'),
    };
    this.$el.html(this.framework.html('story_board', { ...images, name: this.framework.config('display_name') }));
    this.updateStoryBoard();
  }

  updateStoryBoard(): void {
    clearTimeout(this.next);
    this.panel += 1;
    const panel = this.$(`#story_board_panel_${this.panel}`).removeClass('hide');
    if (panel.length) {
      this.next = setTimeout(() => this.updateStoryBoard(), PANEL_DURATION_MS);
      return;
    }
    this.framework.setFlag('story_board');
    this.clean();
  }

  override clean(): void {
    clearTimeout(this.next);
    super.clean();
  }
}
