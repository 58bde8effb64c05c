import $ from 'jquery';
import { addLayer } from '../../application';
import { boosts } from '../../application/navigation/screens';
import { ABOVE_CARDS, loadInto, showToast } from '../../shell';
import { flagIn, listOf, numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { Ally } from '../answers';
import { ChoosingView } from '../choosing/choosing-view';
import { reasonIn } from '../send-boosts';
import type { BoostTarget } from './answers';
import { KINDS, type Refill, typeOf } from './kinds';

/** Lets the player choose members of the inner circle who get a boost. */
@view<BoostTargetsView>({
  events: {
    'click .bb_inner_circle': 'toggleUserSelection',
    'click #select_all_inner_circle': 'selectAll',
    'click #deselect_all_inner_circle': 'deselectAll',
    'click .send_boosts_button': 'sendBoosts',
  },
})
export class BoostTargetsView extends ChoosingView {
  protected override readonly names = {
    player: 'bb_inner_circle',
    id_prefix: 'boost_target_',
    all: 'select_all_inner_circle',
    none: 'deselect_all_inner_circle',
    send: 'send_boosts_button',
    level: 'choosing.lvl',
  } as const;
  private kind: Refill = 'energy';

  override render(kind: Refill): void {
    this.kind = kind;
    const vars = {
      src: this.getImage(KINDS[kind].picture),
      title: this.getText(`boosts.${kind}_boosts`),
      dock: this.dock(this.getText('boosts.send_boosts')),
    };
    $('#boosts_content').html(this.markup('boost_send_wrapper_template', 'boosts', vars));
    this.setElement($('#boost_choice'));
    // Going back leads to the kinds of boosts, and doesn't close the window.
    addLayer(this, { close: () => boosts().sendBoosts(), leave: () => {} });
    this.user_ids.clear();
    this.updateSelection();
    loadInto(this, '#boost_targets', `get_top_allies/${typeOf(kind)}`, (answer) => this.showTargets(answer));
  }

  sendBoosts(tap: ViewEvent): void {
    this.transact(tap, `send_boosts/${typeOf(this.kind)}`, {
      data: { target_ids: [...this.user_ids] },
      suppress_load_fn: true,
      expects: ({ txn }) => flagIn(txn),
      refused: (msg, answer) =>
        showToast('failure', reasonIn(answer) ?? msg ?? this.getText('boosts.not_sent'), ABOVE_CARDS),
      draw: () => {
        showToast('success', this.getText('boosts.sent'), ABOVE_CARDS);
        this.removeSentUsers();
        if (!$('#boost_targets').children().length) this.drawTargets();
      },
      refresh: (isLost) => isLost && this.refreshFrom(`get_top_allies/${typeOf(this.kind)}`, this.showTargets),
    });
  }

  private showTargets({ top_alliance }: { top_alliance?: BoostTarget[] | false }): void {
    this.user_ids.clear();
    this.drawTargets(top_alliance);
  }

  /** Draws the members. If the server sent no list, no member can get a boost now. */
  private drawTargets(circle?: BoostTarget[] | false): void {
    const allies = listOf(circle || []).filter((ally): ally is BoostTarget & Ally => numberIn(ally.u_id) > 0);
    for (const { u_id, selected } of allies) if (flagIn(selected)) this.user_ids.add(`${u_id}`);
    const none = { kind: this.kind, is_empty: Array.isArray(circle) };
    const rows = allies.length ? this.rows(allies) : this.markup('boost_no_targets_found_template', 'boosts', none);
    this.$('#boost_targets').html(rows);
    this.updateSelection();
  }
}
