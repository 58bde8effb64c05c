import $ from 'jquery';
import { OrrinMobile } from '../../application';
import { faction } from '../../application/navigation/screens';
import { faceOf, openPanel, pictureOf, showToast } from '../../shell';
import { hasMoreThanMessage } from '../../views/refusals';
import { flagIn, listOf } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { FactionPage } from '../faction-page';
import type { Guild } from '../guild';
import { say } from '../say';
import { form } from '../screens';
import type { JoinRequest, RequestsAnswer } from './answers';

/** Who wants to join, the way to the form that changes the guild, and the way out. */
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
    return this.read(guild, `load_faction_requests/${guild.f_id}`, (answer) => this.draw(guild, answer));
  }

  editFaction(): void {
    form().preRenderEdit(this.guild.f_id);
  }

  denyRequest(tap: ViewEvent): void {
    this.answer(tap, false);
  }

  acceptRequest(tap: ViewEvent): void {
    this.answer(tap, true);
  }

  leaveFaction(): void {
    OrrinMobile.logAnalyticsEvent('faction', { action: 'leave' });
    openPanel('faction_confirm_panel_view', 'FactionConfirmationPanelView', (panel) => panel.render());
  }

  /** After a lost answer the player may have left already: then they see the guild as others do. */
  checkMembership(): void {
    this.refreshFrom(`load_faction/${this.guild.f_id}`, (guild) => {
      if (flagIn(guild.is_in_faction)) return;
      faction().forget();
      faction().render(guild);
      showToast('success', this.getText('faction.left'));
    });
  }

  /** The request stays in sight, but is done with. */
  private answer(tap: ViewEvent, isWelcome: boolean): void {
    OrrinMobile.logAnalyticsEvent('faction', { action: isWelcome ? 'accept_request' : 'deny_request' });
    const { rid, rtype, ctype } = tap.currentTarget.dataset;
    const { guild } = this;
    this.transact(tap, `do_faction_request/${rid}/${rtype}/${isWelcome ? 1 : 0}/${ctype}`, {
      expects: (answer) => answer.faction_response?.msg || hasMoreThanMessage(answer),
      draw(words) {
        $(tap.currentTarget).siblings().addBack().addClass('disabled');
        if (typeof words === 'string') say(words);
      },
      refused: (msg = this.getText('panel.refused')) => say(msg),
      refresh: () => this.refreshFrom(`load_faction_requests/${guild.f_id}`, (answer) => this.draw(guild, answer)),
    });
  }

  private draw(guild: Guild, answer: RequestsAnswer): void {
    const vars = {
      ...this.headOf(guild),
      // It is there for who may edit, with any value.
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
