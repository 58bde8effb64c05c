/*
 * Runs a survey in a bottom panel. The player picks a rating from 0 to 10 by dot or slider, adds a
 * reason and confirms with `gotIt`. Players known to have no e-mail address then get a second step
 * that asks for one, and closing the panel there still sends the rating. Rating and reason are
 * kept in fields because the second step replaces the inputs. The closing message follows from the
 * rating that the server sends back.
 */
import { platform } from '../../../platform';
import { OrrinMobile, player } from '../../application';
import { header } from '../../application/navigation/screens';
import { BottomPanelView, openPanel, qPostForm, safeMarkup, showFormError, submitForm } from '../../shell';
import { askInBackground } from '../../views/requests';
import { type ViewEvent, view } from '../../views/zep-view';
import { colorOf, RATINGS, thanksFor } from './ratings';

/** A survey that asks how much the player enjoys the game, and why. */
@view<NetPromoterScoreView>({
  events: {
    'pointerdown #nps_survey_slider_content': 'startDragging',
    'pointermove #nps_survey_slider_content': 'drag',
    'click .nps_dot': 'setValue',
    'click .nps_got_it': 'gotIt',
    'click #nps_skip': 'skip',
    'click #nps_skip_email': 'close',
  },
})
export class NetPromoterScoreView extends BottomPanelView {
  /** Undefined until the player has chosen a rating, since 0 is a valid one. */
  private rating?: number;
  private reason = '';

  override render(): void {
    this.rating = undefined;
    this.drawContent(this.markup('nps_panel_template', 'nps', { ratings: RATINGS }));
  }

  // --- rating

  /** Captures the pointer, so that the slider follows a finger that has left it. */
  startDragging(press: ViewEvent): void {
    press.currentTarget.setPointerCapture(pointerOf(press).pointerId);
    this.rateAt(press);
  }

  drag(move: ViewEvent): void {
    // Moves without a press are ignored, such as a mouse passing over the slider.
    if (move.currentTarget.hasPointerCapture(pointerOf(move).pointerId)) this.rateAt(move);
  }

  setValue({ currentTarget }: ViewEvent): void {
    this.rate(Number(currentTarget.dataset.val));
  }

  // --- submitting

  gotIt(tap: ViewEvent): void {
    tap.preventDefault();
    const email = this.$('#nps_email');
    // Only the second step has this field, so its presence tells which step the panel is in.
    if (email.length) this.submitSurvey(tap, String(email.val()).trim());
    else if (this.rating === undefined) showFormError(this.$el, this.getText('nps.no_rating'));
    else this.submitRating(tap);
  }

  skip(): void {
    this.close();
    this.hideBanner();
    OrrinMobile.logAnalyticsEvent('nps_survey', { skipped: 1 });
    askInBackground('skip_nps_survey/', { req_id: 'NetPromoterScoreView.submitSurveySkip' });
  }

  /** Sends the rating without an e-mail address if the player closes the panel that asks for one. */
  override close(): void {
    // Both values are read before `super.close()`, since the panel's content may be gone
    // afterwards.
    const isAsked = this.$('#nps_email').length > 0;
    const isOnItsWay = this.$('.nps_got_it').hasClass('disabled');
    super.close();
    // A disabled button means that a submission is already running, and sending again would submit
    // the rating twice.
    if (!isAsked || isOnItsWay) return;
    this.logRating();
    askInBackground('submit_nps_survey/', { data: this.surveyData('') });
  }

  // --- helpers

  private rateAt(press: ViewEvent): void {
    const { left, width } = press.currentTarget.getBoundingClientRect();
    // On a slider 220 pixels wide, a press 110 pixels from its left edge gives 5.5, so the rating
    // is 5.
    const cell = Math.floor(((pointerOf(press).clientX - left) / width) * RATINGS.length);
    // A captured finger can be outside the slider: at twice its width the cell would be 22, which
    // becomes 10, and to the left of it a negative cell becomes 0.
    this.rate(Math.min(Math.max(cell, 0), RATINGS.length - 1));
  }

  private rate(rating: number): void {
    this.rating = rating;
    showFormError(this.$el, '');
    // Setting the whole class attribute also removes the color of the previous rating.
    this.$('#nps_survey_slider_content').attr('class', colorOf(rating)).css('--rating', rating);
    this.$('.chosen').removeClass('chosen');
    this.$(`#survey_val_${rating}`).addClass('chosen');
  }

  private submitRating(tap: ViewEvent): void {
    this.reason = String(this.$('#nps_reason_for_rating').val()).trim();
    this.hideBanner();
    // Compares with false, so that a record without this value skips the question and submits
    // directly.
    if (player().get('has_email') === false) this.drawContent(this.markup('nps_survey_email_submit_template', 'nps'));
    else this.submitSurvey(tap, '');
  }

  private async submitSurvey(tap: ViewEvent, email: string): Promise<void> {
    this.logRating();
    const answer = await submitForm(
      tap,
      () => qPostForm(this, 'submit_nps_survey/', this.surveyData(email)),
      () => true,
    );
    // Without an answer the panel stays as it is, and the player can submit again.
    if (!answer) return;
    const support = this.framework.config('support_url');
    const thanks = this.getText(thanksFor(answer.values?.rating)).replace(
      '%support%',
      `<a href="${support}">${support}</a>`,
    );
    openPanel('accept_panel', 'AcceptPanelView', (panel) => panel.render(safeMarkup(thanks)));
  }

  private surveyData(email: string) {
    const { rating, reason } = this;
    const { device } = platform;
    const version = this.framework.config('version');
    const device_info = device ? [device.platform, device.version, device.model, version].join(' ') : '';
    // An empty address is sent as false.
    return { rating, reason, email: email || false, device_info };
  }

  private logRating(): void {
    OrrinMobile.logAnalyticsEvent('nps_survey', { submitted: 1, rating: this.rating });
  }

  /** Removes the survey's banner from the home screen. */
  private hideBanner(): void {
    player().set('render_nps', false);
    header().displayWarning(true);
  }
}

/**
 * The cast holds only for handlers of pointer events. `setValue` handles a click and reads the
 * rating from the dot instead.
 */
const pointerOf = ({ originalEvent }: ViewEvent): PointerEvent => originalEvent as PointerEvent;
