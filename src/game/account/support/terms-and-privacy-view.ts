/*
 * Draws a page with two links into the main content area, and opens the configured address of the
 * one that is tapped.
 */
import $ from 'jquery';
import { view, ZEPView } from '../../views/zep-view';

/** Links to the terms of use and the privacy policy. */
@view<TermsAndPrivacyView>({ events: { 'click #terms_link': 'openTerms', 'click #privacy_link': 'openPrivacy' } })
export class TermsAndPrivacyView extends ZEPView {
  override render(): void {
    $('#game_content').html(this.markup('terms_and_privacy_template', 'external_view'));
    // Has to follow the drawing, since the element is not on the page before.
    this.setElement($('#terms_and_privacy_content'));
  }

  openTerms(): void {
    this.framework.openWebPage(this.framework.config('terms_url'));
  }

  openPrivacy(): void {
    this.framework.openWebPage(this.framework.config('privacy_url'));
  }
}
