import $ from 'jquery';
import { view, ZEPView } from '../../views/zep-view';

declare module '../../../framework/names' {
  interface ViewKeys {
    new_ftue_host_char_panel_view: 'NewFtueHostCharPanelView';
  }
}

/** Milliseconds until "NEXT" appears. A tap goes on before that, too. */
const NEXT_DELAY = 1000;

/** The panel in which the host of the tutorial talks. It covers the whole page. */
@view<NewFtueHostCharPanelView>({ events: { 'click .bb_close_panel': 'update' } })
export class NewFtueHostCharPanelView extends ZEPView {
  private texts: string[] = [];
  private onFinished = (): void => {};
  private nextTimer?: ReturnType<typeof setTimeout>;

  /** Shows the texts one by one. `onFinished` runs when the player has tapped the last one away. */
  override render(texts: string[], onFinished: () => void): void {
    if (texts.length === 0) return;
    this.texts = [...texts];
    this.onFinished = onFinished;
    this.$el.remove();
    const vars = { local_host_character_image: this.getImage('ftue_host') };
    this.setElement($(this.markup('new_ftue_host_char_template', 'user_ftue', vars)));
    this.$el.prependTo('#mobile_wrapper');
    this.update();
  }

  /** Shows the next text, or closes the panel after the last. */
  update(): void {
    const text = this.texts.shift();
    if (text === undefined) {
      this.close();
      this.onFinished();
      return;
    }
    clearTimeout(this.nextTimer);
    this.$('#speech_bubble_text').html(text);
    const next = this.$('#ftue_host_next').addClass('hide');
    this.nextTimer = setTimeout(() => next.removeClass('hide'), NEXT_DELAY);
  }

  /** Closes the panel without showing the remaining texts. */
  close(): void {
    clearTimeout(this.nextTimer);
    this.$el.remove();
  }
}
