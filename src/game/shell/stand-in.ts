import $ from 'jquery';
import type { Framework } from '../../framework/index';
import type { RoutedAnswer } from '../application/answers';
import { ZEPView } from '../plugins';
import { BottomPanelView, showToast } from './panels';
import type { BottomPanelOptions } from './panels/bottom-panel-view';
import { isRefused } from './spending';

// Screens that the game doesn't have yet stand in the `later.ts` of their feature, with the operations that others
// call on them, so that every road leads somewhere:
//
//   export const GiftsView = standIn('Gifts', { render: opens<[tab?: 'received' | 'share']>() });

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

  show(title = this.title): void {
    const header = this.framework.fetchView('header');
    if (header) header.setTitle(title);
    $('#game_content').html(PLATE);
  }
}

/** Tells in the server's words what came of something. */
export function tell(framework: Framework, outcome: Outcome): void {
  if (!isRefused(framework, outcome)) showToast(framework, 'success', outcome.response?.msg || outcome.msg || SOON);
}

type Made<Operations> = new () => Omit<StandIn, keyof Operations> & Operations;

export function standIn<Operations extends object>(title: string, operations: Operations): Made<Operations> {
  class Screen extends StandIn {}
  Object.assign(Screen.prototype, { title, ...operations });
  return Screen as unknown as Made<Operations>;
}

export type Operation<Args extends unknown[]> = (...args: Args) => void;

/** An operation that opens the screen, with what it is given. It may have a title of its own. */
export const opens = <Args extends unknown[] = []>(title?: string): Operation<Args> =>
  function (this: StandIn) {
    this.show(title);
  };
export const opensAnswer = opens<[answer: RoutedAnswer]>();

/** One that draws into a part of a page. */
export const fills =
  <Args extends unknown[] = []>(part: string): Operation<Args> =>
  () =>
    void $(part).html(PLATE);

/** One that opens something smaller than a screen, over whatever is there. */
export const tells = <Args extends unknown[] = []>(): Operation<Args> =>
  function (this: StandIn) {
    showToast(this.framework, 'send', SOON);
  };

/** One that shows what came of something. */
export const says = <Args extends unknown[]>(outcome: (...args: Args) => Outcome): Operation<Args> =>
  function (this: StandIn, ...args) {
    tell(this.framework, outcome(...args));
  };

/** One that changes nothing yet. */
export const ignores =
  <Args extends unknown[] = []>(): Operation<Args> =>
  () => {};

/** Brings back the screen below, in place of which this one was drawn. */
export const uncovers: Operation<[]> = function (this: StandIn) {
  const contexts = this.framework.fetchObject('context');
  if (contexts) contexts.redirect();
};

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
