import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { faction } from '../../application/navigation/screens';
import { faceOf, openPanel, pictureOf, showToast } from '../../shell';
import { hasMoreThanMessage } from '../../views/refusals';
import { flagIn, listOf } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { FactionPage } from '../faction-page';
import type { Guild } from '../guild';
import { showMessage } from '../messages';
import { form } from '../screens';
import type { JoinRequest, RequestsAnswer } from './answers';

/** The guild's settings: requests to join, the link to the form that edits the guild, and the button for leaving it. */
@view<FactionSettingsView>({
  events: {
    'click #bb_faction_edit_link': 'editFaction',
    'click .bb_faction_request_deny': 'denyRequest',
    'click .bb_faction_request_accept': 'acceptRequest',
    'click #bb_faction_leave_link': 'leaveFaction',
  },
})
export class FactionSettingsView extends FactionPage {
  override render(guild: Guild): Promise<void> {
    return this.loadPage(guild, `load_faction_requests/${guild.f_id}`, (answer) => this.draw(guild, answer));
  }

  editFaction(): void {
    form().preRenderEdit(this.guild.f_id);
  }

  denyRequest(tap: ViewEvent): void {
    this.answerRequest(tap, false);
  }

  acceptRequest(tap: ViewEvent): void {
    this.answerRequest(tap, true);
  }

  leaveFaction(): void {
    OrrinMobile.logAnalyticsEvent('faction', { action: 'leave' });
    openPanel('faction_confirm_panel_view', 'FactionConfirmationPanelView', (panel) => panel.render());
  }

  /** Finds out after a lost answer whether the player has left the guild. If so, the public profile opens. */
  checkMembership(): void {
    this.refreshFrom(`load_faction/${this.guild.f_id}`, (guild) => {
      if (flagIn(guild.is_in_faction)) return;
      faction().forget();
      faction().render(guild);
      showToast('success', this.getText('faction.left'));
    });
  }

  /** Accepts or denies a request. It stays in the list with disabled buttons. */
  private answerRequest(tap: ViewEvent, isAccepted: boolean): void {
    OrrinMobile.logAnalyticsEvent('faction', { action: isAccepted ? 'accept_request' : 'deny_request' });
    const { rid, rtype, ctype } = tap.currentTarget.dataset;
    const { guild } = this;
    this.transact(tap, `do_faction_request/${rid}/${rtype}/${isAccepted ? 1 : 0}/${ctype}`, {
      expects: (answer) => answer.faction_response?.msg || hasMoreThanMessage(answer),
      draw(message) {
        $(tap.currentTarget).siblings().addBack().addClass('disabled');
        if (typeof message === 'string') showMessage(message);
      },
      refused: (msg = this.getText('panel.refused')) => showMessage(msg),
      refresh: () => this.refreshFrom(`load_faction_requests/${guild.f_id}`, (answer) => this.draw(guild, answer)),
    });
  }

  private draw(guild: Guild, answer: RequestsAnswer): void {
    const vars = {
      ...this.headVars(guild),
      is_admin: 'is_admin' in answer,
      requests: listOf(answer.data?.requests).map(requestRow),
    };
    const markup = this.markup('faction_settings_template', 'faction', vars);
    this.open(guild, this.getText('faction.settings'), markup);
    this.enter('faction_settings', () => this.render(guild));
  }
}

const requestRow = (request: JoinRequest): object => ({
  ...request,
  typed: request.msg,
  ...faceOf({ name: request.link_title, src: pictureOf({ u_id: request.member_id }) }),
});
