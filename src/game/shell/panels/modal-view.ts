import $ from 'jquery';
import type { Callback } from '../../../framework/callback';
import type { Markup } from '../../../framework/names';
import { addLayer } from '../../application';
import { view, ZEPView } from '../../views/zep-view';

interface ModalOptions {
  desc?: Markup;
  header_class?: string;
}

const HEADER_CLASS = 'lvl-up-skill-points-container';

/** A modal with a title below the header. The caller fills the element `new_modal_contents`. */
@view<ModalView>({ events: { 'click .alert-close': 'closeAlert' } })
export class ModalView extends ZEPView {
  /** Runs each time the modal closes. */
  on_close_callback: Callback | null = null;
  private shade = $();

  get showing(): boolean {
    return this.el.isConnected;
  }

  override render(title: string, { desc, header_class = HEADER_CLASS }: ModalOptions = {}): void {
    if (this.showing) return;
    this.setElement($(this.framework.html('modal_container_template')));
    this.$el.html(this.framework.html('modal_header_template', { title, desc, header_class }));
    this.$el.prependTo('#game_container');
    this.shade = $(this.framework.html('alert_shade_template')).prependTo('#game_content');
    // When the player leaves the screen, the modal is removed without its callback, which belongs to that screen.
    addLayer(this, { close: this.closeAlert, leave: this.removeElements });
  }

  attachOnCloseCallback(callback: Callback): void {
    this.on_close_callback = callback;
  }

  closeAlert(): void {
    this.removeElements();
    this.on_close_callback?.execute();
  }

  private removeElements(): void {
    this.shade.remove();
    this.$el.remove();
  }
}
