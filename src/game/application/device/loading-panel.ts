import $ from 'jquery';
import { cancelOpening } from '../navigation/opening';
import type { Orrin } from '../orrin';

/** The loading panel, which covers the whole page. */
export const loadingPanel = {
  setLoadFunctions(this: Orrin): void {
    $(document).on('click', '#bb_refresh_page', () => {
      cancelOpening();
      this.displayRoutedView();
      return false;
    });
    this.framework.setLoadingFunction(() => this.triggerLoadingFn());
    this.framework.setLoadedFunction(() => this.triggerLoadedFn());
  },

  /** Shows the panel. If `autoHide` is given, it disappears after that many milliseconds. */
  triggerLoadingFn(this: Orrin, text?: string, detail?: string, autoHide = 0): void {
    if (text) $('#loading_panel_text').text(text);
    if (detail) $('#loading_panel_text_detail').text(detail);
    $('#loading_panel').removeClass('hide');
    if (autoHide > 0) setTimeout(() => this.triggerLoadedFn(), autoHide);
  },

  triggerLoadedFn(this: Orrin): void {
    if (this.loading_hold) return;
    $('#loading_panel_text, #loading_panel_text_detail').empty();
    $('#loading_panel').addClass('hide');
  },

  /**
   * Keeps the panel visible until the returned function is called, even if requests end in the meantime. Only the
   * latest call counts: releasing an earlier one does nothing.
   */
  holdLoading(this: Orrin): () => void {
    const hold = {};
    this.loading_hold = hold;
    return () => {
      if (this.loading_hold !== hold) return;
      this.loading_hold = undefined;
      this.triggerLoadedFn();
    };
  },

  /** Hides the panel, even if it is held, and cancels the requests that the player was waiting for. */
  stopLoading(this: Orrin): void {
    this.framework.stopWaiting();
    this.loading_hold = undefined;
    this.triggerLoadedFn();
  },
};
