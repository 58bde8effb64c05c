/*
 * Sends the player's call for help and shows the outcome in a panel of its own. An answer and a
 * refusal both end in `askForHelpResponse`, so they look alike except for icon, colour and the
 * option to share. The subclass provides the screen, and with `closeResponse` the way to clear its
 * own result before the request.
 */
import { OrrinMobile, player } from '../application';
import type { QuestModel } from '../models';
import { safeMarkup, shareLink, showOutcome } from '../shell';
import { view, ZEPView } from '../views/zep-view';
import type { HelpRequestAnswer, Quest } from './answers';

/** Lets the player ask allies for help with a quest, and share a link. */
@view<QuestHelp>({
  events: {
    'click #bb_ask_for_quest_help': 'askForHelp',
    'click #bb_share_quest_link': 'shareLink',
    'click #quest_help_response_results': 'closeOverlay',
  },
})
export abstract class QuestHelp extends ZEPView<QuestModel<Quest>> {
  abstract closeResponse(): void;

  askForHelp(): void {
    this.closeOverlay();
    this.closeResponse();
    // Removes the button at the first tap, so that the same result can't send a second call.
    this.$('#quest_ask_for_help_container').empty();
    OrrinMobile.logAnalyticsEvent('request_help', { type: 'quest' });
    this.ask('do_ask_for_quest_help/', (response) => this.askForHelpResponse(response), {
      suppress_load_fn: true,
      data: { quest_id: this.model.get('id') },
      expects: 'response',
      // The default text is used only if the refusal comes without a message.
      refused: (msg = this.getText('panel.refused')) => this.askForHelpResponse({ txn: false, msg }),
    });
  }

  /** The tap also reaches the panel around the button, and closes it. */
  shareLink(): void {
    shareLink('quest', `quests/help/${player().get('user_id')}/${this.model.get('id')}`);
  }

  closeOverlay(): void {
    this.$('#quest_help_response_results').addClass('hide');
  }

  private askForHelpResponse(response: HelpRequestAnswer['response']): void {
    // Only a real `true` counts as sent.
    const isSent = response.txn === true;
    const msg_html = safeMarkup(response.msg);
    // The computed values come after the spread, so that they win over fields of the same name in
    // the answer.
    const vars = { ...response, msg_html, icon: isSent ? 'sent' : 'send-fail', can_share: isSent };
    const panel = this.$('#quest_help_response_results');
    panel.html(this.markup('quest_response_results_template', 'quest_response', vars));
    showOutcome(panel, isSent ? 'moss' : 'ember');
  }
}
