import $ from 'jquery';
import type { VarsOf } from '../../../framework/names';
import { OrrinMobile, player } from '../../application';
import { idPath } from '../../application/navigation/router-requests';
import { card, inlineCard } from '../../application/navigation/screens';
import { acceptedResult, animateNumber, faceOf, inviteFriends, showOfferRefusal, showResult } from '../../shell';
import { sendPurchase } from '../../views/purchases';
import { listOf, numberIn } from '../../views/server-values';
import { handleAnswer } from '../../views/transactions';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import { transactInRow } from '../transact-in-row';
import type { HiredOffer, HiringAnswer, InviteAnswer } from './answers';
import { growthOf, widthOf } from './growth';
import { refusedHiring } from './hiring';
import { code, input } from './screens';
import { countInvite, hasHitSentInviteLimit } from './sent-invites';

const TEXTS = ['squad', 'invite'] as const;
const SEEN = 'generals_tip_invite_first_render';

/** The page where players fill their clan: they invite others, or hire chieftains for favor points. */
@view<InviteView>({
  events: {
    'click #bb_clan_share_code': 'spawnShareCodeModal',
    'click #bb_clan_share_link': 'spawnShareLinkSheet',
    'click #bb_clan_input_code': 'spawnInputCodeModal',
    'click .bb_hire_ally': 'inviteAlly',
    'click .bb_buy_generals': 'buyGenerals',
    'click .hired_tip': 'popHiredTip',
    'click #fp_tutorial_modal_container': 'dismissOverlay',
  },
})
export class InviteView extends ZEPView {
  /** The latest offers. They stay valid if an answer holds none. */
  private generals: HiredOffer[] = [];
  private hired_max: unknown = 1000;

  override render(answer: InviteAnswer): void {
    const isBeginner = player().isInFtue();
    if (answer.generals !== undefined) this.generals = listOf(answer.generals);
    this.hired_max = answer.hired_max ?? this.hired_max;
    const vars = { in_ftue: isBeginner, clan_count: answer.clan_count, fire: this.getImage('clan_fire') };
    $('#clan_data').html(this.markup('invite_template', TEXTS, vars));
    this.setElement($('#invite_container'));
    this.$('#invite_collection').html(this.markup('invite_content_template', TEXTS, this.content(answer)));
    if (!isBeginner && !this.framework.isFlagSet(SEEN)) this.explain();
  }

  /** Loads the screen again after somebody may have joined. Beginners keep their highlight. */
  refresh(): Promise<void> {
    const path = player().isOnFTUEStep('human_generals') ? 'load_clan_ftue/' : 'load_clan/';
    return this.refreshFrom(path, (answer) => {
      this.render(answer);
      player().ftue_router?.highlightNextStep();
    });
  }

  private content(answer: InviteAnswer): VarsOf<'invite_content_template'> {
    const growth = growthOf({ ...answer, hired_max: numberIn(this.hired_max) });
    const { targets } = answer;
    // Beginners are never limited: an invitation ends their lesson.
    const isLimited = hasHitSentInviteLimit() && !player().isInFtue();
    const players = isLimited || typeof targets === 'string' ? [] : listOf(targets);
    const glow = player().isOnFTUEStep('human_generals') ? 'ftue-yellow-glow-highlight' : '';
    return {
      ...answer,
      ...growth,
      hired_max: this.hired_max,
      generals: this.generals,
      // If the player can't have more chieftains, the whole section is left out.
      suggests: targets !== 'general_limit' && {
        players: growth.friends_full ? [] : players.map((target) => ({ ...target, ...faceOf(target), glow })),
        why: this.getText(growth.friends_full ? 'invite.friends_full' : 'invite.no_targets'),
      },
    };
  }

  /** Shows a hint about chieftains, once on each device. */
  private explain(): void {
    this.framework.setFlag(SEEN);
    this.$('.clan-call').after(this.markup('generals_tip_modal_overlay_template', 'invite'));
  }

  dismissOverlay(): void {
    this.$('#fp_tutorial_modal_container').remove();
  }

  popHiredTip(): void {
    inlineCard().render('hired_tip_modal');
  }

  // --- by word

  inviteAlly(tap: ViewEvent): void {
    OrrinMobile.logAnalyticsEvent('send_invite', { type: 'invite_ally' });
    const button = $(tap.currentTarget);
    const id = idPath(button.attr('data-uid'));
    if (!id) return;
    transactInRow(this, tap, `invite_user_new/${id}`, {
      draw: () => {
        button.parent().html(this.markup('invite_user_sent_feedback', 'invite'));
        countInvite();
        if (!hasHitSentInviteLimit() || player().isInFtue()) return;
        const why = this.getText('invite.no_targets');
        this.$('#invite_friend_content_container').html(this.markup('invite_limit_template', 'invite', { why }));
      },
      refresh: () => this.refresh(),
    });
  }

  spawnShareLinkSheet(): void {
    inviteFriends(this, 'invite');
  }

  spawnShareCodeModal(): void {
    card().renderInjectable(code());
  }

  spawnInputCodeModal(): void {
    card().renderInjectable(input());
  }

  // --- for favor points

  async buyGenerals(tap: ViewEvent): Promise<void> {
    const offer = this.generals.find(({ target }) => target === tap.currentTarget.dataset.target);
    if (!offer) return;
    const isPresent = this.trackPresence();
    await this.buy(tap, async () => {
      const answer = await sendPurchase(offer.target);
      handleAnswer(answer, isPresent(), {
        expects: ({ offer_response }) => acceptedResult(offer_response),
        draw: (result) => {
          OrrinMobile.playSoundEffect('general_success');
          const { msg, cost, error_code } = result;
          showResult({ txn: true, msg, cost, error_code, icon: 'hired', is_offer: true, success_color: 'yellow' });
          this.count(result);
        },
        refused: refusedHiring((msg) => showOfferRefusal(offer.cost, msg)),
        refresh: 'nothing', // `refresh` runs below in any case.
      });
      // Only a beginner's first chieftain is free. The purchase lasts until the new prices are shown: otherwise the
      // player could tap "0 FP" again and pay.
      await this.refresh();
    });
  }

  private count({ count }: NonNullable<HiringAnswer['offer_response']>): void {
    if (count === undefined) return;
    const width = `${widthOf(count, this.hired_max)}%`;
    animateNumber(this.$('#hired_gen_qty'), numberIn(count));
    this.$('#hired_gen_progress').css({ width });
    this.$('#hired_gen_progress_per').text(width);
    if (numberIn(count) < numberIn(this.hired_max)) return;
    this.$('#hired_squad_content_container').html(this.markup('hired_full_template', 'invite'));
  }
}
