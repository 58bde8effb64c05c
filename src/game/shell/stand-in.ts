import $ from 'jquery';
import type { RoutedAnswer } from '../application/answers';
import { ZEPView } from '../plugins';
import { BottomPanelView } from './panels';

// Screens that the game doesn't have yet stand in the `later.ts` of their feature, with the operations that others
// call on them, so that every road leads somewhere:
//
//   export const GiftsView = standIn('Gifts', { render: opens<[tab?: 'received' | 'share']>() });

export class StandIn extends ZEPView {
  declare title: string;

  show(title = this.title): void {
    const header = this.framework.fetchView('header');
    if (header) header.setTitle(title);
    $('#game_content').html('<p class="empty"><i class="icon-time"></i>This part of the game is still to come.</p>');
  }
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

/** One that changes nothing yet. */
export const ignores =
  <Args extends unknown[] = []>(): Operation<Args> =>
  () => {};

/** Brings back the screen below, in place of which this one was drawn. */
export const uncovers: Operation<[]> = function (this: StandIn) {
  const contexts = this.framework.fetchObject('context');
  if (contexts) contexts.redirect();
};

export const standInPanel = (title: string) =>
  class extends BottomPanelView {
    override render(): void {
      this.fill(this.framework.html('stand_in_panel_template', { title }));
    }
  };
