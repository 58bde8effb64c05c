import type { ZEPView } from '../../views/zep-view';
import { tickDown } from './tick-down';

/** Covers the match before its start and while there is no connection. */
export class StartOverlay {
  stopCountdown = () => {};

  constructor(private readonly match: ZEPView) {}

  showConnecting(): void {
    this.stopCountdown();
    this.show('battle_royale_game.connecting');
  }

  /** Shows the seconds until the match starts. `time` is in milliseconds. */
  countDown(time: number): void {
    this.stopCountdown();
    this.stopCountdown = tickDown(time, (left) => {
      if (left > 0) this.show('battle_royale_game.match_begins_in', Math.floor(left / 1000));
      else this.hide();
    });
  }

  hide(): void {
    this.stopCountdown();
    this.overlay.addClass('hide');
  }

  private show(title: 'battle_royale_game.connecting' | 'battle_royale_game.match_begins_in', seconds?: number): void {
    const hasClock = seconds !== undefined;
    this.overlay.removeClass('hide').children('h2').text(this.match.getText(title));
    this.overlay
      .children('.clock')
      .text(seconds ?? '')
      .toggleClass('hide', !hasClock);
    this.overlay.children('.spinner').toggleClass('hide', hasClock);
  }

  private get overlay(): JQuery {
    return this.match.$('#br_start_timer_overlay');
  }
}
