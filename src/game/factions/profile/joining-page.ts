/*
 * Lets a player ask to join a guild, join one at once or take a request back, by the buttons in
 * its profile. The answer to a request goes to `joinFactionResponse`, which redraws the button and
 * then shows the list of requests, a message, or the reloaded profile. Joining at once starts with
 * a card, whose confirmation runs `acceptAutoJoin`, and a success there loads the guild's page.
 * Subclasses supply `refresh`, the way out when an answer leaves the guild's state unclear.
 */
import { OrrinMobile, player } from '../../application';
import { startOpening } from '../../application/navigation/opening';
import { faction, inlineCard } from '../../application/navigation/screens';
import { isShownElsewhere } from '../../models/user';
import { showToast } from '../../shell';
import { messageIn, refusalIn } from '../../views/refusals';
import { flagIn, isEmpty, isSameId, listOf } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import { FactionPage } from '../faction-page';
import { FactionRouter } from '../list/faction-router';
import type { JoinAnswer } from '../members/answers';
import { showMessage, showMessageOnArrival } from '../messages';

/** What the player can do about joining the guild. */
export type Membership = 'ask' | 'join' | 'cancel' | 'closed' | 'member';

/** The part of a guild's profile that lets players join: by a request, or at once if the guild allows it. */
@view<JoiningPage>({
  events: {
    'click .bb_faction_join': 'joinFaction',
    'click #bb_faction_join_auto': 'autoJoinFaction',
    'click .bb_faction_cancel_join': 'cancelFactionJoinRequest',
  },
})
export abstract class JoiningPage extends FactionPage {
  async joinFaction(tap: ViewEvent): Promise<void> {
    OrrinMobile.logAnalyticsEvent('faction', { action: 'join' });
    const { f_id } = this.guild;
    // Taken before the request, because the player may leave the page while waiting for the
    // answer. Without it, a late answer would draw its button or card over another page.
    const isPresent = this.trackPresence();
    const answer = await this.buy(tap, `do_send_faction_request/${f_id}/0/0/1`);
    if (answer === undefined) return;
    // The answer got lost, but the guild may have received the request.
    if (answer === null) this.refresh();
    else this.joinFactionResponse(answer, isPresent());
  }

  /** Asks for confirmation, after which the card calls `acceptAutoJoin`. */
  autoJoinFaction(): void {
    const { name: faction_name, f_id: faction_id } = this.guild;
    inlineCard().render('faction_auto_accept_confirm', { faction_name, faction_id }, true);
  }

  async acceptAutoJoin(tap: ViewEvent, isSuggested: boolean): Promise<void> {
    OrrinMobile.logAnalyticsEvent('faction', { action: 'auto_join' });
    const { id } = tap.currentTarget.dataset;
    // Also taken before the request: if the player opens something else in the meantime, the guild
    // doesn't replace it, and the message comes as a toast.
    const isLast = startOpening();
    await this.transact(tap, `send_auto_join_request/${id}/0/0/1/${isSuggested ? 1 : 0}`, {
      // Yields the id of the guild to open. For a tap on guild 7, `{ txn_result: '1' }` gives the
      // button's own id, while a `txn_result` of 0 counts as a refusal even if the answer names a
      // guild.
      expects: ({ txn_result, faction_id }) => flagIn(txn_result) && (faction_id || id),
      draw: async (joined, answer) => {
        const message = answer.message || this.getText('faction.success');
        if (!isLast()) {
          showToast('success', message);
          return;
        }
        // The page has to be drawn first, because a new member may be greeted by a reward card
        // that the message must not cover.
        await faction().loadFaction(joined);
        showMessageOnArrival(message);
      },
      refused: (msg) => showMessage(msg || this.getText('panel.refused')),
      refresh: () => this.refresh(),
    });
    OrrinMobile.refreshHandshake();
  }

  cancelFactionJoinRequest(tap: ViewEvent): void {
    new FactionRouter().cancelRequest(tap.currentTarget.dataset.fid ?? '', 'faction_profile', tap);
  }

  /** Loads the guild's current state. */
  protected abstract refresh(): void;

  /** Draws the button for joining or for taking back the request. */
  protected showMembership(membership: Membership): void {
    // The state's name becomes a flag for the template: 'cancel' adds `cancel: true` to the
    // guild's fields.
    const vars = { ...this.guild, [membership]: true };
    this.$('#faction_membership_action').html(this.markup('faction_membership_template', 'faction', vars));
  }

  private joinFactionResponse(answer: JoinAnswer, isPresent: boolean): void {
    const { code, requests, faction_response, user } = answer;
    const isAsked = faction_response?.f_id || listOf(requests).some(({ id }) => isSameId(id, this.guild.f_id));
    if (isAsked && isPresent) this.showMembership('cancel');
    // An empty list beside a `faction_response` is passed over in favour of the response's
    // message. Other lists go to the router, unless the player is already in a guild.
    if (code !== 'in_faction' && requests && !(isEmpty(requests) && faction_response)) {
      const router = new FactionRouter();
      router.setData(answer);
      if (isPresent) router.route();
      return;
    }
    const msg = code === 'in_faction' ? this.getText('faction.only_one') : messageIn(answer);
    if (!msg && !refusalIn(answer)) {
      this.refresh();
      return;
    }
    if (!isPresent) {
      showToast(isAsked ? 'success' : 'failure', msg || this.getText('panel.refused'));
      return;
    }
    // Joining may have completed a daily quest. Its card follows when this one is closed.
    const daily_quest_complete = listOf(user?.daily_quest_complete).filter(isShownElsewhere);
    const fn = () => player().handleDailyQuestCompletion({ ...user, daily_quest_complete });
    const close_callback = this.framework.newCallback({ fn, scope: this, args: [] });
    inlineCard().render('modal', { msg: msg || this.getText('panel.refused'), close_callback }, true);
  }
}
