import $ from 'jquery';
import { secondsFromNow } from '../../application/formatting/clock';
import { flagIn, type Numeric, numberIn } from '../../views/server-values';
import type { ZEPView } from '../../views/zep-view';
import { showCountdown } from '../countdown';
import type { HomeData } from './template-data';

export function startCountdowns(view: ZEPView, data: HomeData): void {
  const { blitz, battle_arena, battle_pass, lottery, has_pending_calendars, next_shot } = data;
  if (has_pending_calendars && next_shot !== false) startKeyCountdown(view, next_shot);
  if (blitz && flagIn(blitz.is_active)) startEventCountdown(view, 'home_view_blitz_timer', blitz.time_left);
  if (battle_arena && flagIn(battle_arena.locked) === false)
    startEventCountdown(view, 'home_view_battle_arena_timer', battle_arena.ts);
  if (battle_pass && flagIn(battle_pass.is_active))
    startBattlePassCountdown(view, Number.parseInt(String(battle_pass.end_ts), 10));
  if (lottery) showLotteryCountdown(view, lottery.estimated_next_draw_in, () => showNextDraw(view));
}

const startEventCountdown = (view: ZEPView, id: string, seconds: Numeric): void =>
  showCountdown(view, `#${id}`, secondsFromNow(seconds), { identifier: id, done: () => $(`#${id}`).empty() });

function startKeyCountdown(view: ZEPView, seconds: number): void {
  const identifier = 'home_challenge_shot_timer';
  const done = () => $(`#${identifier}`).parent().text(view.getText('home.calendar_ready'));
  showCountdown(view, `#${identifier}`, secondsFromNow(seconds), { identifier, done });
}

function startBattlePassCountdown(view: ZEPView, end: number): void {
  if (!Number.isFinite(end)) return;
  showCountdown(view, '#battle_pass_home_button_timer', end, {
    identifier: 'battle-pass-home-button-timer',
    verbose: true,
    done() {
      $('.battle-pass-home-button-timer').remove();
      $('#battle_pass_home_button_time_remaining_over').removeClass('hide');
    },
  });
}

/** Loads the next draw. Loading the whole home screen could use up news that the server sends only once. */
const showNextDraw = (view: ZEPView): void =>
  void view.refreshFrom('load_lottery_data/', ({ estimated_next_draw_in, lottery_data }) => {
    $('#lottery_jackpot').text(`${lottery_data?.current_jackpot ?? ''}`);
    showLotteryCountdown(view, estimated_next_draw_in, () => showNextDraw(view));
  });

/** Duration of a draw. */
const DRAW_MS = 60_000;

/** Shows the time until the next draw of the lottery. `refresh` runs after that draw, and must load the next one. */
export function showLotteryCountdown(view: ZEPView, time: Numeric | undefined, refresh: () => void): void {
  const seconds = numberIn(time);
  const clock = $('#next-draw-timer');
  const showInProgress = () => clock.text(view.getText('home.in_progress'));
  const done = () => {
    showInProgress();
    setTimeout(() => clock[0]?.isConnected && refresh(), DRAW_MS);
  };
  if (seconds > 0) showCountdown(view, '#next-draw-timer', secondsFromNow(seconds), { done });
  else showInProgress();
}
