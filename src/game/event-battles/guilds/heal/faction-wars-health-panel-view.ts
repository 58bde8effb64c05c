import { OrrinMobile } from '../../../application';
import { secondsFromNow } from '../../../application/formatting/clock';
import { BottomPanelView, showCountdown } from '../../../shell';
import { numberIn, percentOf } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import type { HealAnswer } from '../../answers';
import { healGuild } from './heal-guild';

/** Shows the guild's health and lets the player heal it. */
@view<FactionWarsHealthPanelView>({ events: { 'click .bb_fw_health_panel_heal': 'heal' } })
export class FactionWarsHealthPanelView extends BottomPanelView {
  /** Loads the health of the guild in the given war. */
  override render(w_ts: number | string): void {
    this.framework.notify('launching_fw_health_panel', 'panel');
    this.loadContent(`get_faction_war_heal_data/${w_ts}`, (_content, answer) => this.draw(answer, w_ts));
  }

  /** Closes the panel even if the answer got lost, since the war screen below shows the guild's current health. */
  async heal(tap: ViewEvent): Promise<void> {
    if (await healGuild(this, tap)) this.close();
  }

  private draw(answer: HealAnswer, w_ts: number | string): void {
    const { health, max_health, heals = 0, max_heals = 0, seconds_left } = answer;
    const seconds = numberIn(seconds_left);
    const vars = {
      heal_cost: this.framework.config('faction_wars.heal_cost'),
      health: OrrinMobile.formatNumber(numberIn(health), { long_form: true }),
      hp_prog: percentOf(health, max_health),
      // A defeated guild respawns by itself and can't be healed.
      can_heal: numberIn(health) > 0 && numberIn(health) < numberIn(max_health),
      heals: { left: heals, most: max_heals },
      timer: seconds > 0,
    };
    this.drawContent(this.markup('faction_wars_health_panel_template', 'heal_panel', vars));
    if (seconds > 0)
      showCountdown(this, '#fw_health_countdown', secondsFromNow(seconds), { refresh: () => this.render(w_ts) });
  }
}
