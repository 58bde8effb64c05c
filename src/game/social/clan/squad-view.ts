import $ from 'jquery';
import { idPath } from '../../application/navigation/router-requests';
import { inlineCard } from '../../application/navigation/screens';
import type { ClanArms } from '../../cards/progress/answers';
import { listOf, type Numeric } from '../../views/server-values';
import { type ViewEvent, view, ZEPView } from '../../views/zep-view';
import type { ClanAnswer } from './answers';
import { isShort } from './arms';
import { circle, list } from './screens';

/** The inner circle around its fire, and below it all allies, from whom it is chosen. */
@view<SquadView>({ events: { 'click #bb_clan_callout': 'spawnClanInventoryModal' } })
export class SquadView extends ZEPView {
  private stats?: ClanArms;

  override render(answer: ClanAnswer): void {
    $('#clan_data').html(this.markup('squad_template', 'invite'));
    this.setElement($('#squad_content'));
    this.stats = undefined;
    this.take({ ...answer, top_alliance: answer.top_alliance || [] });
    list().render();
  }

  /** Any answer may bring news of the clan. What it leaves out stays. */
  take({ top_alliance, stats }: ClanAnswer): void {
    if (top_alliance) circle().render(listOf(top_alliance));
    if (stats) this.stats = stats;
    this.$('#bb_clan_callout').toggleClass('hide', !isShort(this.stats));
  }

  /** No ally any more. */
  leave(uid?: Numeric): void {
    this.refreshFrom('load_squad/', this.take);
    list().leave(uid);
  }

  spawnClanInventoryModal(): void {
    if (this.stats) inlineCard().render('armed_squad', { ...this.stats, button: true });
  }

  // --- choosing somebody for the inner circle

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

  /** Called off. */
  closePanel(): void {
    this.exitFactionAddMode();
  }

  addToInnerCircle(tap: ViewEvent, uid: Numeric): void {
    this.change(tap, uid, 'add');
  }

  removeFromInnerCircle(tap: ViewEvent, uid: Numeric): void {
    this.change(tap, uid, 'remove');
  }

  /** Refused or lost, the choice goes on. */
  private change(tap: ViewEvent, uid: Numeric, what: 'add' | 'remove'): void {
    const path = idPath(uid, list().page);
    if (!path) return;
    this.transact(tap, `do_${what}_top_ally/${path}`, {
      draw: (answer) => {
        this.exitFactionAddMode();
        this.take(answer);
        // It may say no more than that it is done.
        if (!answer.top_alliance) this.refreshFrom('load_squad/', this.take);
        list().refreshMember(uid, { in_top: what === 'add' });
      },
      refresh: () => {
        this.refreshFrom('load_squad/', this.take);
        list().refreshMember(uid);
      },
    });
  }
}
