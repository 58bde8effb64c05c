import $ from 'jquery';
import { player } from '../../application';
import { ZEPLanguage } from '../../plugins';
import { ABOVE_CARDS, acceptedResult, postToChat, showOfferRefusal, showToast } from '../../shell';
import { flagIn, isEmpty } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { TipAnswer } from './answers';
import { refusedHiring } from './hiring';
import { invites } from './screens';

const SEEN = 'generals_tip_first_render';
/** Price of three chieftains in favor points. */
const PRICE = 10;

/** Returns the rows for weapons and soldiers: how many are used, and how many are unused or missing. */
function armsIn({ stats, ...answer }: TipAnswer): object[] {
  if (isEmpty(stats)) return [];
  return [
    {
      name: ZEPLanguage.fetch('invite.weapons'),
      count: stats.weapon_count,
      most: stats.max_weapons,
      unused: flagIn(answer.has_unused_weapons) && stats.unused_weapons,
      needed: flagIn(answer.weapons_needed) && answer.weapons_needed_txt,
    },
    {
      name: ZEPLanguage.fetch('invite.soldiers'),
      count: stats.soldier_count,
      most: stats.max_soldiers,
      unused: flagIn(answer.has_unused_soldiers) && stats.unused_soldiers,
      needed: flagIn(answer.soldiers_needed) && answer.soldiers_needed_txt,
    },
  ];
}

/** The card that explains chieftains. The player can hire or recruit more of them here. */
@view<GeneralsTipModal>({
  events: {
    'click .bb_recruit_generals': 'recruitGenerals',
    'click .bb_buy_generals': 'buyGenerals',
    'click #fp_tutorial_modal_container': 'dismissOverlay',
  },
})
export class GeneralsTipModal extends ZEPView {
  private shown: TipAnswer = {};

  override render(answer: TipAnswer): void {
    this.shown = answer;
    this.setElement($('#generals_tip_contents'));
    this.$el.html(
      this.markup('generals_tip_content_template', 'invite', { ...answer, price: PRICE, arms: armsIn(answer) }),
    );
    if (this.framework.isFlagSet(SEEN)) return;
    this.framework.setFlag(SEEN);
    this.$el.prepend(this.markup('generals_tip_modal_overlay_template', 'invite'));
  }

  dismissOverlay(): void {
    this.$('#fp_tutorial_modal_container').remove();
  }

  /** Posts the invite link to the chat. The button then stays off until the card is opened again. */
  async recruitGenerals(tap: ViewEvent): Promise<void> {
    const isPosted = await this.buy(tap, () => postToChat(player().get('invite_url'), 'job'));
    if (isPosted === undefined) return;
    if (!isPosted) {
      showToast('failure', this.getText('invite.code_not_shared'), ABOVE_CARDS);
      return;
    }
    this.$('#recruited_share_link_success').removeClass('hide');
    this.$('#recruited_share_modal_txt').empty();
    this.$('.bb_recruit_generals').addClass('disabled').removeClass('bb_recruit_generals');
  }

  buyGenerals(tap: ViewEvent): void {
    const target = tap.currentTarget.dataset.target as TipAnswer['target'];
    if (!target) return;
    this.transact(tap, target, {
      data: { from_tip_modal: true },
      expects: ({ offer_response }) => acceptedResult(offer_response),
      draw: ({ msg = '' }, answer) => {
        showToast('success', msg, ABOVE_CARDS);
        this.render({ ...this.shown, ...answer });
        invites().refresh();
      },
      refused: refusedHiring((msg) => showOfferRefusal(PRICE, msg)),
      refresh: () => {
        this.refreshFrom('generals_tip_modal/', (_, answer) => this.render(answer), 'hired_count');
        invites().refresh();
      },
    });
  }
}
