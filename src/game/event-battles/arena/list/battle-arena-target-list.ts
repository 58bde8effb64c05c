import type { Markup } from '../../../../framework/names';
import { isSet } from '../../../views/reading';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { ArenaList } from '../../answers';
import { BaseWarsTargetList } from '../../family/list/base-wars-target-list';

/** Who is unconscious sees the way back in place of whom to attack. */
@view<BattleArenaTargetList>({ events: { 'click #bb_battle_arena_revive': 'revive' } })
export class BattleArenaTargetList extends BaseWarsTargetList {
  protected drawList(answer: ArenaList): Markup {
    return this.wayBack(answer) ?? this.draw('wars_list_content_template', { targets: this.rows(answer) });
  }

  protected override drawSaved(answer: ArenaList): Markup {
    const { dead } = this.parent.header.header_data;
    return this.wayBack({ dead, respawn: !this.parent.header.isDown, ...answer }) ?? super.drawSaved(answer);
  }

  private wayBack({ dead, respawn }: ArenaList): Markup | undefined {
    // Somebody has struck them down since, or the header has missed how they got up.
    if (isSet(dead) !== isSet(this.parent.header.header_data.dead)) this.tell('wars_header_change', {});
    return isSet(dead) ? this.drawRevive(isSet(respawn)) : undefined;
  }

  showRevive(canRevive: boolean): void {
    if (this.el.isConnected) this.show(this.drawRevive(canRevive));
  }

  revive(tap: ViewEvent): void {
    const renew = () => this.framework.notify('respawned', 'battle_arena');
    const refused = (msg?: string) => msg && this.tell('render_msg', msg);
    this.trade(tap, 'battle_arena_revive/', { can_queue: false, brings: () => true, draw: renew, refused, renew });
  }

  private drawRevive(canRevive: boolean): Markup {
    return this.draw('battle_arena_list_revive_template', { locked: !canRevive });
  }
}
