import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { safeMarkup } from '../../plugins/safe-markup';
import { ABOVE_CARDS } from '../../views/notices';
import { view, ZEPView } from '../../views/zep-view';

interface Toast {
  msg: string;
  icon: 'sent' | 'send-fail';
  bg_class: string;
  zindex?: string;
}

const DISPLAY_MS = 4000;

/** The toast: a short message above everything else. Its methods can be passed on as callbacks. */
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
    // This card lies above every z-index that callers can ask for.
    if ($('#card_container').length) zindex = 'z-3600';
    this.setElement(
      $(this.framework.html('generic_response_template', { ...toast, zindex, msg_html: safeMarkup(msg) })),
    );
    // Keep this toast's element, because the next toast may replace `this.$el` before the time is up.
    const element = this.$el.prependTo('#mobile_wrapper');
    setTimeout(() => {
      if (OrrinMobile.shouldDisableAnimations()) element.remove();
      else element.addClass('fade-out').one('animationend', () => element.remove());
    }, DISPLAY_MS);
  }
}
