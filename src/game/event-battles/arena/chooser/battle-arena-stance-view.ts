import type { Answers } from '../../../../framework/names';
import { secondsFromNow } from '../../../application/formatting/clock';
import { loadInto, showCountdown } from '../../../shell';
import { flagIn, numberIn } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import { WarLayer } from '../../family/war-part';

type Stance = Answers['get_defensive_stance/'];

/** Switch for the defensive stance, which halves the damage that the player takes but keeps them from attacking. */
@view<BattleArenaStanceView>({
  events: { 'click #defensive_stance_toggle': 'toggleDefensiveStance', 'click #bb_wars_attack_select_cancel': 'close' },
})
export class BattleArenaStanceView extends WarLayer {
  /** Whether the stance is on, as far as the player can see. */
  private defensive_stance = false;

  override render(): void {
    this.showLayer(this.warMarkup('battle_arena_defense_chooser_template'));
    this.refresh();
  }

  toggleDefensiveStance(tap: ViewEvent): void {
    const isOn = this.defensive_stance;
    const path = isOn ? 'disable_defensive_stance/' : 'enable_defensive_stance/';
    this.transact(tap, path, {
      can_queue: false,
      expects: ({ txn }) => flagIn(txn),
      draw: (_yes, stance) => this.renderDefensiveStatus(stance, !isOn),
      refused: (msg = this.getText('panel.refused')) => this.notify('render_msg', msg),
      refresh: () => this.refreshFrom('get_defensive_stance/', (stance) => this.renderDefensiveStatus(stance)),
    });
  }

  private refresh(): void {
    loadInto(this, '#stance_content_container', 'get_defensive_stance/', (stance) =>
      this.renderDefensiveStatus(stance),
    );
  }

  /** Note that the server's status is false while the stance is on. */
  private renderDefensiveStatus({ response }: Stance, isOn = this.defensive_stance): void {
    this.defensive_stance = response?.status === undefined ? isOn : !flagIn(response.status);
    const delay = Math.max(0, numberIn(response?.delay));
    const vars = { def_on: this.defensive_stance, delay };
    this.$('#stance_content_container').html(this.warMarkup('battle_arena_stance_template', vars));
    if (delay) showCountdown(this, '#def_stance_timer', secondsFromNow(delay), { refresh: this.refresh });
  }
}
