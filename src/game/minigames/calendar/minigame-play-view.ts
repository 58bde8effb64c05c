import $ from 'jquery';
import { load, OrrinMobile, player } from '../../application';
import { inlineCard } from '../../application/navigation/screens';
import { safeMarkup } from '../../shell';
import { IN_BACKGROUND } from '../../views/requests';
import { flagIn, numberIn } from '../../views/server-values';
import { type ViewEvent, view } from '../../views/zep-view';
import type { Minigame } from '../answers';
import type { MinigameModel } from '../minigame-model';
import { RELOAD } from '../open-game';
import { MinigameBasePlayView } from '../play/minigame-base-play-view';
import type { Door, DoorResponse, DoorsAnswer } from './answers';
import { columnsFor, dateOf, prepareDoors } from './doors';
import { payoutOf } from './payout';

/** A calendar: a picture behind numbered doors. A key opens one door, and the last door reveals the whole picture. */
@view<MinigamePlayView>({
  events: {
    'click .minigame-day_shooter-target': 'doShootTarget',
    'click #minigame_response_results': 'closeResponse',
    'click #bb_minigame_play_again': 'playAgain',
    'click #bb_minigame_view_img': 'viewBG',
  },
})
export class MinigamePlayView extends MinigameBasePlayView {
  protected readonly context = 'mini_game_play_view';
  /** True once all doors are open. Late answers about doors are then ignored. */
  private isCleared = false;

  open(game: MinigameModel): void {
    const show = (_doors: unknown, answer: DoorsAnswer) => this.renderCalendarDoors(game, answer);
    load(`get_calendar_doors/${game.get('id')}`, show, { expects: 'doors' });
  }

  /** Opens the tapped door, which shakes until the answer arrives. */
  async doShootTarget(tap: ViewEvent): Promise<void> {
    const { column = '', row = '' } = tap.currentTarget.dataset;
    const { id } = this.model.attributes;
    await this.move(tap, `do_minigame_shoot_target/${id}/${player().get('u_id')}/${column}/${row}`, {
      expects: ({ response }) => flagIn(response?.txn),
      draw: ({ response }) => {
        this.openDoor({ door: column, row }, true);
        this.renderResponse(response ?? {});
        if (!this.isCleared) this.renderDoorsOnly();
      },
      refused: (msg = '') => {
        this.showMoveRefusal(msg);
        // The refusal means that the player saw an old state.
        this.refresh();
      },
    });
  }

  closeResponse(): void {
    this.$('#minigame_response_container').remove();
  }

  playAgain(): void {
    const { model } = this;
    load(`load_minigame/${model.get('id')}`, ({ minigame }) => {
      model.applyUpdate(minigame);
      this.open(model);
    });
  }

  viewBG(): void {
    const { background_img } = this.model.attributes;
    if (background_img) this.framework.openWebPage(background_img);
  }

  /** Reloads the doors, and the game only if doors are left: loading a finished calendar would start it over. */
  override refresh(): void {
    if (!this.el.isConnected) return;
    const show = (_doors: unknown, answer: DoorsAnswer) => {
      this.updateDoors(answer);
      if (!this.isCleared) super.refresh();
    };
    this.ask(`get_calendar_doors/${this.model.get('id')}`, show, { ...RELOAD, expects: 'doors' });
  }

  override refreshOrLeave(): void {
    this.refresh();
  }

  /** Also announces new keys, which close the card that says "Out of Keys!". */
  override applyUpdate(update?: Partial<Minigame> | null): void {
    const before = numberIn(this.model.get('num_shots'));
    super.applyUpdate(update);
    if (numberIn(this.model.get('num_shots')) > before) this.framework.notify('keys_purchased', 'app_user');
  }

  // --- drawing

  private renderCalendarDoors(game: MinigameModel, answer: DoorsAnswer): void {
    const doors = prepareDoors(answer);
    const columns = columnsFor(doors.length);
    const { bg_src: src, header_src, start_ts, end_ts } = answer;
    const vars = {
      ...game.attributes,
      src,
      header_src,
      doors,
      columns,
      rows: Math.ceil(doors.length / columns),
      start_ts: dateOf(start_ts),
      end_ts: dateOf(end_ts),
    };
    if (answer.game_timer) game.applyUpdate({ game_timer: answer.game_timer });
    this.isCleared = false;
    this.openOverlay(game, this.markup('mini_game_play_template', 'minigame', vars));
    this.updateDoors(answer);
  }

  /** Updates the doors after a move, since the player may also be playing on another device. */
  private renderDoorsOnly(): void {
    const options = { ...IN_BACKGROUND, place: 'doors', expects: 'doors' as const, refused: () => {} };
    this.ask(`get_calendar_doors/${this.model.get('id')}`, (_doors, answer) => this.updateDoors(answer), options);
  }

  /** Opens doors without redrawing the others, so that taps on those aren't lost. Open doors never close. */
  private updateDoors(answer: DoorsAnswer): void {
    if (this.isCleared) return;
    const doors = prepareDoors(answer);
    for (const { door, row, open } of doors) if (open) this.openDoor({ door, row });
    const left = numberIn(answer.targets_left ?? doors.filter(({ open }) => !open).length);
    this.$('.minigame-doors-left b').text(`${left}/${numberIn(answer.total_targets ?? doors.length)}`);
    if (!left) this.renderEnd({});
  }

  /** Opens a door. With `isFind` it shows the prize in the door until the next one opens. */
  private openDoor({ door: number, row }: Door, isFind = false): void {
    const place = `${number} ${row ?? ''}`;
    const door = this.$('.door').filter((_, { dataset }) => `${dataset.column} ${dataset.row}` === place);
    const animated = !OrrinMobile.shouldDisableAnimations();
    if (door.hasClass('minigame-day_shooter-target')) {
      door.toggleClass('swinging', animated).addClass('open minigame-day_shooter-target-shot');
      door.removeClass('minigame-day_shooter-target');
    }
    if (!isFind) return;
    this.$('.minigame-find').remove();
    this.$('.door.found').removeClass('found');
    const find = $('<i class="minigame-find rays"><i class="icon-coins"></i></i>').toggleClass('pop-in', animated);
    door.addClass('found').append(find);
  }

  private renderResponse(response: DoorResponse): void {
    const { isClear, gains, item } = payoutOf(response);
    this.closeResponse();
    const vars = {
      title: this.getText(isClear ? 'minigame.clear_payout_title' : 'minigame.payout_title'),
      message_html: safeMarkup(response.message),
      gains,
      item,
      isClear,
    };
    this.$('#minigame_response').prepend(this.markup('minigame_response_template', 'minigame', vars));
    if (isClear) this.renderEnd(response);
  }

  /** Removes the doors to reveal the picture, and replaces the tools with the buttons for a finished calendar. */
  private renderEnd({ completed, max_plays }: DoorResponse): void {
    this.isCleared = true;
    this.$('.minigame-master-container').addClass('cleared');
    this.$('.bb_minigame_header_token').removeClass('bb_minigame_header_token');
    this.$('#minigame_response').children(':not(#minigame_response_container)').remove();
    const again = numberIn(completed) < numberIn(max_plays) && { completed, max_plays };
    const { background_img } = this.model.attributes;
    const vars = { again, background_img };
    this.$('#minigame_footer_container').html(this.markup('minigame_end_footer_template', 'minigame', vars));
  }

  private showMoveRefusal(msg: string): void {
    const { id: game_id, num_shots } = this.model.attributes;
    if (msg.includes('Purchase more')) inlineCard().render('no_keys', { bottom: 52, game_id, num_shots });
    else if (msg.trim()) inlineCard().render('modal', { msg, type: 'calendar' });
  }
}
