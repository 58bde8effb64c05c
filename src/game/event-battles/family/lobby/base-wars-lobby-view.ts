import type { Markup } from '../../../../framework/names';
import { secondsFromNow } from '../../../application/formatting/clock';
import type { ImageKey } from '../../../plugins/zep-image-manager';
import { loadInto, showCountdown } from '../../../shell';
import { flagIn, isEmpty, numberIn } from '../../../views/server-values';
import type { ViewEvent } from '../../../views/zep-view';
import type { WarLobby, WarRewards } from '../../answers';
import { acceptedResponse } from '../accepted-response';
import { PATHS } from '../paths';
import { WarBody } from '../war-part';

/** Base of the lobby, which players see while they aren't fighting. */
export abstract class BaseWarsLobbyView extends WarBody {
  lobby_data?: Partial<WarLobby>;

  /** Picture of the battleground. */
  protected abstract readonly scene: ImageKey;
  /** Rewards that the player can collect. */
  protected abstract rewardsMarkup(vars: object): Markup;
  /** Extra content below the join button. */
  protected abstract moreMarkup(vars: object): Markup;
  /** Message about the collected rewards. */
  protected abstract getCollectRewardResponse(collected: WarRewards): Markup;
  protected abstract logUserCollect(): void;

  showWarLobby(): void {
    this.load((lobby) => this.renderLobby(lobby));
  }

  /** Shows the lobby to an eliminated player. */
  renderKilled(): void {
    this.showWarLobby();
  }

  protected load(show: (lobby: Partial<WarLobby>) => void): void {
    this.fill(this.warMarkup('wars_lobby_frame_template'));
    loadInto(this, '.war-lobby-content', PATHS[this.key].lobby, ({ response }) => {
      if (!isEmpty(response)) show(response);
    });
  }

  protected renderLobby(lobby: Partial<WarLobby>): void {
    this.lobby_data = lobby;
    const vars = this.buildTemplateVars();
    const parts = { collect_html: this.rewardsMarkup(vars), more_html: this.moreMarkup(vars) };
    this.$('.war-lobby-content').html(this.warMarkup('wars_lobby_template', { ...vars, ...parts }));
    const { war } = this.parent.header.due;
    if (war) showCountdown(this, `#${this.key}_lobby_clock`, war);
    const { expires_in } = lobby.collect_data ?? {};
    if (numberIn(expires_in)) showCountdown(this, `#${this.key}_reward_timer`, secondsFromNow(numberIn(expires_in)));
  }

  protected buildTemplateVars(): object {
    const { lobby_data: lobby = {} } = this;
    const { current_data: war } = lobby;
    const isOpen = !flagIn(war?.is_active) && !flagIn(war?.is_enrolled);
    return {
      ...lobby,
      scene: this.getImage(this.scene),
      can_join: flagIn(lobby.can_join) ?? isOpen,
      start: momentOf(war?.start_ts),
      end: momentOf(war?.end_ts),
      formatted_date: this.parent.getCurrentFormattedTS(),
    };
  }

  collectRewards(tap: ViewEvent): void {
    const { collect_data } = this.lobby_data ?? {};
    if (!collect_data?.war_ts) return;
    this.transact(tap, `${PATHS[this.key].collect}${collect_data.war_ts}`, {
      can_queue: false,
      expects: acceptedResponse,
      draw: () => {
        this.$(`#${this.key}_collect_container`).addClass('hide');
        this.logUserCollect();
        this.parent.renderBigMsg(this.getCollectRewardResponse(collect_data), true);
      },
      refused: (msg = this.getText(`${this.key}.unable_to_collect`)) => this.notify('render_msg', msg),
      refresh: () => this.refresh(),
    });
  }

  /** Reloads header and lobby: a request may have taken effect although it was refused or its answer got lost. */
  protected async refresh(): Promise<void> {
    const isPresent = this.trackPresence();
    if (!this.el.isConnected) return;
    await this.parent.header.refresh();
    if (isPresent()) this.refreshFrom(PATHS[this.key].lobby, (lobby) => this.renderLobby(lobby), 'response');
  }

  tryToViewResults(): void {
    this.notifyIfFighting('render_results');
  }

  tryToViewLeaderboard(): void {
    this.notifyIfFighting('render_leaderboard');
  }
}

/** Formats a timestamp in the device's time zone, without an offset such as "GMT+0100". */
const momentOf = (ts: unknown): string =>
  ts ? new Date(numberIn(ts) * 1000).toString().replace(/GMT[+-]\d+ /, '') : '';
