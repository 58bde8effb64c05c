import $ from 'jquery';
import { addLayer } from '../../application';
import { formatFull } from '../../application/formatting/number-formats';
import type { BountyOrSlapAnswer } from '../../cards/fights/answers';
import { BottomPanelView, gainsOf, safeMarkup, showRefusal } from '../../shell';
import type { BottomPanelOptions } from '../../shell/panels/bottom-panel-view';
import { refusalIn } from '../../views/refusals';
import { flagIn, type Numeric, numberIn } from '../../views/server-values';
import { closeIfLost } from '../../views/transactions';
import { type ViewEvent, view } from '../../views/zep-view';

interface Options extends BottomPanelOptions {
  /** The profile or list row from which the panel was opened. Its model has the player's id. */
  modal_view?: { model: { get(field: 'u_id'): unknown } };
}

/** The result of placing a bounty. */
interface BountyResult {
  txn?: unknown;
  msg?: string;
  bonus_xp?: Numeric;
  war_xp?: Numeric;
  war_pts?: Numeric;
  war_msg?: string;
}

/** The panel with the result of a slap or a bounty. A slap may be followed by the offer to place a bounty. */
@view<ProfileResponsePanelView>({
  events: {
    'click #bb_bounty_confirm': 'confirmBountyPlayer',
    'click #bb_close_response_panel': 'close',
    'click #bounty_confirm_response_results': 'closeFooter',
  },
})
export class ProfileResponsePanelView extends BottomPanelView {
  /** Id of the player, kept because the profile may show somebody else by the time of the next tap. */
  private target?: unknown;

  override postInit({ modal_view, ...options }: Options): void {
    super.postInit(options);
    if (modal_view) this.target = modal_view.model.get('u_id');
  }

  response(kind: 'punch' | 'bounty_confirm', answer: BountyOrSlapAnswer): void {
    const response = answer.response ?? answer;
    const isDone = flagIn(response.txn);
    // Some answers only hold the player's record.
    if (isDone === undefined && !response.msg) {
      this.close();
      return;
    }
    const vars = {
      msg_html: safeMarkup(`${response.msg ?? (isDone ? '' : this.getText('panel.refused'))}`),
      cost: numberIn(response.cost) && formatFull(response.cost),
      offers_bounty: isDone && kind === 'punch' && response.action,
      done: isDone,
    };
    this.drawContent(this.markup('profile_response_panel_template', ['defense_panel', 'panel'], vars));
  }

  confirmBountyPlayer(tap: ViewEvent): void {
    this.transact(tap, `do_add_to_hitlist_target/${this.target}/1`, {
      draw: (answer) => this.response('bounty_confirm', answer),
      refused: (msg) => this.response('bounty_confirm', { txn: false, msg }),
      refresh: closeIfLost(this, () => this.close()),
    });
  }

  /** Shows the result of a bounty over the current screen. */
  renderFooter(result: BountyResult): void {
    const refusal = refusalIn(result);
    if (refusal) {
      showRefusal(refusal.msg);
      return;
    }
    const { msg = '', bonus_xp, war_xp, war_pts, war_msg } = result;
    const gains = gainsOf(
      ['other', bonus_xp, this.getText('bounty_result.bonus')],
      ['other', war_xp, this.getText('header.xp')],
      ['other', war_pts, this.getText('bounty_result.war_points')],
    );
    $('#bounty_confirm_response_container').remove();
    const vars = { msg_html: safeMarkup(msg), gains, war_msg };
    const bar = $(this.markup('bounty_confirm_response_template', 'card', vars));
    this.setElement(bar.prependTo('#game_container'));
    addLayer(this, { close: this.closeFooter });
  }

  closeFooter(): void {
    $('#bounty_confirm_response_container').remove();
  }
}
