import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { safeMarkup } from '../../plugins/formatted';
import { ABOVE_CARDS } from '../../views/notices';
import { view, ZEPView } from '../../views/zep-view';

interface Toast {
  msg: string;
  icon: 'sent' | 'send-fail';
  bg_class: string;
  zindex?: string;
}

const DISPLAY_MS = 4000;

/** A short answer over everything else. Its operations may be handed on without the view. */
@view<GenericResponseView>({ events: { click: 'dismiss' } })
export class GenericResponseView extends ZEPView {
  successResponse = (msg: string, zindex?: string): void =>
    this.showResponse({ msg, zindex, icon: 'sent', bg_class: 'bg-success-message' });

  failureResponse = (msg: string, zindex?: string): void =>
    this.showResponse({ msg, zindex, icon: 'send-fail', bg_class: 'bg-error-message' });

  sendResponse = (msg: string, zindex?: string): void =>
    this.showResponse({ msg, zindex, icon: 'sent', bg_class: 'bg-sent-message' });

  dismiss(): void {
    this.$el.remove();
  }

  private showResponse({ msg, zindex = $('.cover').length ? ABOVE_CARDS : 'z-104', ...toast }: Toast): void {
    this.dismiss();
    // Such a card lies over all the layers that a caller may know of.
    if ($('#card_container').length) zindex = 'z-3600';
    this.setElement(
      $(this.framework.html('generic_response_template', { ...toast, zindex, msg_html: safeMarkup(msg) })),
    );
    // Its own, since the next answer may come before this one has left.
    const element = this.$el.prependTo('#mobile_wrapper');
    setTimeout(() => {
      if (OrrinMobile.shouldDisableAnimations()) element.remove();
      else element.addClass('fade-out').one('animationend', () => element.remove());
    }, DISPLAY_MS);
  }
}
