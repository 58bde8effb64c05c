import $ from 'jquery';
import { idPath } from '../../application/navigation/router-requests';
import { inlineCard } from '../../application/navigation/screens';
import type { ClanArms } from '../../cards/progress/answers';
import { listOf, type Numeric } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { ClanAnswer } from './answers';
import { canCarryMore } from './arms';
import { circle, list } from './screens';

/** Shows the inner circle and below it all allies. The player can move allies into the circle. */
@view<SquadView>({ events: { 'click #bb_clan_callout': 'spawnClanInventoryModal' } })
export class SquadView extends ZEPView {
  private stats?: ClanArms;

  override render(answer: ClanAnswer): void {
    $('#clan_data').html(this.markup('squad_template', 'invite'));
    this.setElement($('#squad_content'));
    this.stats = undefined;
    this.update({ ...answer, top_alliance: answer.top_alliance || [] });
    list().render();
  }

  /** Draws the parts of the clan that the answer contains. */
  update({ top_alliance, stats }: ClanAnswer): void {
    if (top_alliance) circle().render(listOf(top_alliance));
    if (stats) this.stats = stats;
    this.$('#bb_clan_callout').toggleClass('hide', !canCarryMore(this.stats));
  }

  /** The player has removed this ally from the clan. */
  removeAlly(uid?: Numeric): void {
    this.refreshFrom('load_squad/', this.update);
    list().removeAlly(uid);
  }

  spawnClanInventoryModal(): void {
    if (this.stats) inlineCard().render('armed_squad', { ...this.stats, button: true });
  }

  // --- choosing allies for the inner circle

  isInAddMode(): boolean {
    return this.$el.hasClass('adding');
  }

  enterFactionAddMode(): void {
    this.$el.addClass('adding');
    const bar = this.framework.getPersistentView('cancel_panel_view', 'CancelPanelView', { parent_view: this });
    if (bar) bar.render();
    list().showCandidates();
  }

  exitFactionAddMode(): void {
    this.$el.removeClass('adding');
    const bar = this.framework.fetchView('cancel_panel_view');
    if (bar) bar.remove();
  }

  /** The player has tapped "Cancel". */
  closePanel(): void {
    this.exitFactionAddMode();
  }

  addToInnerCircle(tap: ViewEvent, uid: Numeric): void {
    this.changeInnerCircle(tap, uid, 'add');
  }

  removeFromInnerCircle(tap: ViewEvent, uid: Numeric): void {
    this.changeInnerCircle(tap, uid, 'remove');
  }

  /** After a refusal, the player can go on choosing. After a lost answer, the circle may be full. */
  private changeInnerCircle(tap: ViewEvent, uid: Numeric, what: 'add' | 'remove'): void {
    const path = idPath(uid, list().page);
    if (!path) return;
    this.transact(tap, `do_${what}_top_ally/${path}`, {
      draw: (answer) => {
        this.exitFactionAddMode();
        this.update(answer);
        // Some answers don't contain the new circle.
        if (!answer.top_alliance) this.refreshFrom('load_squad/', this.update);
        list().refreshMember(uid, { in_top: what === 'add' });
      },
      refresh: (isLost) => {
        if (isLost) this.exitFactionAddMode();
        this.refreshFrom('load_squad/', this.update);
        list().refreshMember(uid);
      },
    });
  }
}
