import $ from 'jquery';
import type { Answers, Path } from '../../../framework/names';
import type { RequestOptions } from '../../../framework/network';
import { safeMarkup } from '../../shell';
import type { Tapped } from '../../views/purchases';
import { messageIn } from '../../views/refusals';
import { handleAnswer, type ToastText } from '../../views/transactions';
import { ZEPView } from '../../views/zep-view';
import type { Minigame, MinigameAnswer } from '../answers';
import type { MinigameModel } from '../minigame-model';
import { RELOAD } from '../open-game';

/** Options of `move`. */
interface Move<A> {
  data?: object;
  /** What the answer must contain. Otherwise the move was refused. */
  expects?: (answer: A) => unknown;
  draw(answer: A): void;
  refused(msg: string | undefined, answer: A): void;
  /** Returns the toast for players who have left the game. The default is the server's message. */
  toast?(answer: A): ToastText;
}

/** Base of all minigames. It sends the player's moves and purchases, and keeps the game's state up to date. */
export abstract class GameView extends ZEPView<MinigameModel> {
  abstract open(game: MinigameModel): void;

  applyUpdate(update?: Partial<Minigame> | null): void {
    this.model.applyUpdate(update);
  }

  /** Sends a move and draws the answer. */
  protected async move<P extends Path>(
    tap: Tapped,
    path: P,
    { data, expects, draw, refused, toast = plainTextIn }: Move<Answers[P]>,
  ): Promise<void> {
    const isPresent = this.trackPresence();
    // Don't queue the move while offline: it would surprise the player later.
    const answer = await this.pay(tap, path, { data, can_queue: false, suppress_load_fn: true });
    handleAnswer(answer, isPresent(), {
      expects,
      draw: (_content, all) => draw(all),
      refused,
      toast: (_content, all) => toast(all),
      refresh: 'nothing', // `pay` has already reloaded the game if necessary.
    });
  }

  /**
   * Sends a move or a purchase, and applies the game's part of the answer before the rest is drawn. Reloads the game if
   * the answer got lost, or if the player has left the game and may have opened it again with the old state.
   */
  async pay<P extends Path>(tap: Tapped, path: P, options: RequestOptions): Promise<Answers[P] | null | undefined> {
    const isPresent = this.trackPresence();
    const answer = await this.buy(tap, path, options);
    if (answer && isPresent()) this.applyUpdate((answer as MinigameAnswer).minigame);
    else if (answer !== undefined) this.refresh();
    return answer;
  }

  /** Loads the current state of the game. */
  refresh(): void {
    this.refreshFrom(`load_minigame/${this.model.get('id')}`, ({ minigame }) => this.applyUpdate(minigame));
  }

  /** Loads the current state after a refusal. If the game has ended, the player returns to the list of games. */
  refreshOrLeave(): void {
    this.ask(`load_minigame/${this.model.get('id')}`, ({ minigame }) => this.applyUpdate(minigame), RELOAD);
  }
}

/** Returns the server's message without markup, since toasts only show plain text. */
const plainTextIn = (answer: unknown): string =>
  $('<p></p>')
    .html(safeMarkup(messageIn(answer)))
    .text();
