import $ from 'jquery';
import type { RoutedAnswer } from '../application/answers';
import type { ContextOptions } from '../application/navigation/context-options';
import type { Context } from '../application/navigation/contexts';
import { type ContextKind, enter } from '../application/navigation/opening';
import { inlineCard } from '../application/navigation/screens';
import { refusalIn, refuse, showToast, wordsIn } from '../views/refusals';
import { ZEPView } from '../views/zep-view';
import { BottomPanelView } from './panels';
import type { BottomPanelOptions } from './panels/bottom-panel-view';

// Screens that the game doesn't have yet stand in the `later.ts` of their feature, with the operations that others
// call on them, so that every road leads somewhere:
//
//   export const GiftsView = standIn('Gifts', { render: opens<[tab?: 'received' | 'share']>('gifts_share_view') });

interface Opening extends ContextOptions {
  /** In place of the view's own. */
  title?: string;
  kind?: ContextKind;
}

const SOON = 'This part of the game is still to come.';
const PLATE = `<p class="empty"><i class="icon-time"></i>${SOON}</p>`;

/** What came of something. */
export interface Outcome {
  txn?: unknown;
  msg?: string;
  response?: { txn?: unknown; msg?: string } | null;
}

export class StandIn extends ZEPView {
  declare title: string;

  show(context?: Context, { title = this.title, kind = 'inline', ...options }: Opening = {}): void {
    const header = this.framework.fetchView('header');
    if (header) header.setTitle(title);
    $('#game_content').html(PLATE);
    if (context) enter(this, kind, context, options);
  }
}

/** Tells in the server's words what came of something. */
export function tell(outcome: Outcome): void {
  const refusal = refusalIn(outcome);
  if (refusal) refuse(refusal.msg);
  else showToast('success', wordsIn(outcome) || SOON);
}

type Made<Operations> = new () => Omit<StandIn, keyof Operations> & Operations;

export function standIn<Operations extends object>(title: string, operations: Operations): Made<Operations> {
  class Screen extends StandIn {}
  Object.assign(Screen.prototype, { title, ...operations });
  return Screen as unknown as Made<Operations>;
}

export type Operation<Args extends unknown[]> = (...args: Args) => void;

/** An operation that opens the screen, with what it is given, and enters the screen's context. */
export const opens = <Args extends unknown[] = []>(context?: Context, opening?: Opening): Operation<Args> =>
  function (this: StandIn) {
    this.show(context, opening);
  };
export const opensAnswer = opens<[answer: RoutedAnswer]>;

/** One that shows something over the screen below, which stays. */
export const covers = <Args extends unknown[] = []>(context: Context): Operation<Args> =>
  function (this: StandIn) {
    const card = inlineCard();
    card.render('modal', `${this.title}: ${SOON}`);
    enter(card, 'modal', context);
  };

/** One that draws into a part of a page. */
export const fills =
  <Args extends unknown[] = []>(part: string): Operation<Args> =>
  () =>
    void $(part).html(PLATE);

/** One that opens something smaller than a screen, over whatever is there. */
export const tells = <Args extends unknown[] = []>(): Operation<Args> =>
  function (this: StandIn) {
    showToast('send', SOON);
  };

/** One that shows what came of something. */
export const says = <Args extends unknown[]>(outcome: (...args: Args) => Outcome): Operation<Args> =>
  function (this: StandIn, ...args) {
    tell(outcome(...args));
  };

/** One that changes nothing yet. */
export const ignores =
  <Args extends unknown[] = []>(): Operation<Args> =>
  () => {};

/** A panel, with what it is drawn from, and its options. `say` shows something else in it. */
export const standInPanel = <Args extends unknown[] = [], Options extends object = object>(title: string) =>
  class extends BottomPanelView {
    override postInit(options: BottomPanelOptions & Options): void {
      super.postInit(options);
    }

    override render(..._args: Args): void {
      this.say({});
    }

    say({ msg, response }: Outcome): void {
      this.fill(this.framework.html('stand_in_panel_template', { title, msg: response?.msg || msg || SOON }));
    }
  };
