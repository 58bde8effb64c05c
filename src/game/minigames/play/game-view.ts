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

/** What a move's answer leads to. */
interface Move<A> {
  data?: object;
  /** Without it the move wasn't made, whatever else the answer says. */
  expects?: (answer: A) => unknown;
  draw(answer: A): void;
  refused(msg: string | undefined, answer: A): void;
  /** For who has left by then, if not the server's words. */
  toast?(answer: A): ToastText;
}

/** The base of all games: what the player does in one, and how it comes to know what has changed. */
export abstract class GameView extends ZEPView<MinigameModel> {
  abstract open(game: MinigameModel): void;

  follow(news?: Partial<Minigame> | null): void {
    this.model.follow(news);
  }

  /** One thing at a time. It shows by itself that it is under way. */
  protected async move<P extends Path>(
    tap: Tapped,
    path: P,
    { data, expects, draw, refused, toast = plainWordsIn }: Move<Answers[P]>,
  ): Promise<void> {
    const isPresent = this.trackPresence();
    // Nobody remembers a tap by the time the connection is back.
    const answer = await this.pay(tap, path, { data, can_queue: false, suppress_load_fn: true });
    // `pay` has reloaded the game if that was necessary.
    const told = { refused, toast: (_brought: unknown, all: Answers[P]) => toast(all) };
    handleAnswer(answer, isPresent(), { expects, draw: (_brought, all) => draw(all), ...told, refresh: 'nothing' });
  }

  /**
   * A move, or a purchase for the game. What the answer says of the game counts before anything else in it is drawn.
   * Nobody knows what was done when it gets lost, and who has left and come back saw the game as it was before.
   */
  async pay<P extends Path>(tap: Tapped, path: P, options: RequestOptions): Promise<Answers[P] | null | undefined> {
    const isPresent = this.trackPresence();
    const answer = await this.buy(tap, path, options);
    if (answer && isPresent()) this.follow((answer as MinigameAnswer).minigame);
    else if (answer !== undefined) this.refresh();
    return answer;
  }

  /** How the game stands. */
  refresh(): void {
    this.refreshFrom(`load_minigame/${this.model.get('id')}`, ({ minigame }) => this.follow(minigame));
  }
}

/** In passing it is told without markup. */
const plainWordsIn = (answer: unknown): string =>
  $('<p></p>')
    .html(safeMarkup(messageIn(answer)))
    .text();
