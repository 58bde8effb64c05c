import $ from 'jquery';
import type { Markup } from '../../../../framework/names';
import { reportLostAnswer } from '../../../views/purchases';
import { refusalIn } from '../../../views/refusals';
import { requestOrReject } from '../../../views/requests';
import { isTruthy } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { ArenaList } from '../../answers';
import { BaseWarsTargetList } from '../../family/list/base-wars-target-list';

/** List of opponents. Unconscious players see the revive button instead. */
@view<BattleArenaTargetList>({ events: { 'click #bb_battle_arena_revive': 'revive' } })
export class BattleArenaTargetList extends BaseWarsTargetList {
  protected listMarkup(answer: ArenaList): Markup {
    return (
      this.markupIfUnconscious(answer) ?? this.warMarkup('wars_list_content_template', { targets: this.rows(answer) })
    );
  }

  protected override savedMarkup(answer: ArenaList): Markup {
    const { dead } = this.parent.header.header_data;
    return (
      this.markupIfUnconscious({ dead, respawn: !this.parent.header.isDown, ...answer }) ?? super.savedMarkup(answer)
    );
  }

  private markupIfUnconscious({ dead, respawn }: ArenaList): Markup | undefined {
    // The header is out of date: the player was knocked out or revived in the meantime.
    if (isTruthy(dead) !== isTruthy(this.parent.header.header_data.dead)) this.notify('wars_header_change', {});
    return isTruthy(dead) ? this.reviveMarkup(isTruthy(respawn)) : undefined;
  }

  showRevive(canRevive: boolean): void {
    if (this.el.isConnected) this.show(this.reviveMarkup(canRevive));
  }

  /** Asks the server to revive the player. Its answer may be empty: only the header says whether it worked. */
  async revive(tap: ViewEvent): Promise<void> {
    // The card for failed requests only offers to reload, which would take the player out of the arena.
    const options = { can_queue: false, suppress_error_msg: true };
    const answer = await this.buy(tap, () => requestOrReject('battle_arena_revive/', options).catch(reportLostAnswer));
    const refusal = refusalIn(answer);
    if (refusal?.msg) this.notify('render_msg', refusal.msg);
    // A second tap would be refused. If the player is still unconscious, the header draws a new button.
    $(tap.currentTarget).addClass('disabled');
    this.framework.notify('respawned', 'battle_arena');
  }

  private reviveMarkup(canRevive: boolean): Markup {
    return this.warMarkup('battle_arena_list_revive_template', { locked: !canRevive });
  }
}
