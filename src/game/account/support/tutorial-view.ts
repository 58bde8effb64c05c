/*
 * Shows the tutorial videos from an answer as an inline page in the main content area, and sets
 * the header's title to match.
 */
import $ from 'jquery';
import { enterContext } from '../../application';
import { header } from '../../application/navigation/screens';
import { listOf } from '../../views/server-values';
import { ZEPView } from '../../views/zep-view';
import type { TutorialAnswer } from './answers';

/** A page of video tutorials. */
export class TutorialView extends ZEPView {
  override render({ videos }: TutorialAnswer): void {
    // Drops addresses such as `javascript:x()`, which would run as a script once the template puts
    // them into a frame.
    const safe = listOf(videos).filter(({ url }) => /^https?:/i.test(url));
    $('#game_content').html(this.framework.html('tutorial_view_template', { videos: safe }));
    this.setElement($('#tutorial_modal_wrapper'));
    header().setTitle(this.getText('header.video_tutorials'), true);
    enterContext(this, 'inline', 'tutorial_view');
  }

  close(): void {
    this.$el.remove();
  }
}
