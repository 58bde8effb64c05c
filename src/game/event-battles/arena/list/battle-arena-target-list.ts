import type { Markup } from '../../../../framework/names';
import { flagIn } from '../../../views/reading';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { ArenaList } from '../../answers';
import { BaseWarsTargetList } from '../../family/list/base-wars-target-list';

/** Who is unconscious sees the way back in place of whom to attack. */
@view<BattleArenaTargetList>({ events: { 'click #bb_battle_arena_revive': 'revive' } })
export class BattleArenaTargetList extends BaseWarsTargetList {
  protected drawList(answer: ArenaList): Markup {
    if (flagIn(answer.dead)) {
      // Somebody has struck them down since: the header says when they may get up.
      if (!flagIn(this.parent.header.header_data.dead)) this.tell('wars_header_change', {});
      return this.drawRevive(flagIn(answer.respawn) ?? false);
    }
    return this.draw('wars_list_content_template', { targets: this.rows(answer) });
  }

  showRevive(canRevive: boolean): void {
    if (this.el.isConnected) this.show(this.drawRevive(canRevive));
  }

  revive(tap: ViewEvent): void {
    this.trade(tap, 'battle_arena_revive/', {
      can_queue: false,
      brings: () => true,
      draw: () => this.framework.notify('respawned', 'battle_arena'),
      refused: (msg) => msg && this.tell('render_msg', msg),
    });
  }

  private drawRevive(canRevive: boolean): Markup {
    return this.draw('battle_arena_list_revive_template', { locked: !canRevive });
  }
}
