import $ from 'jquery';
import type { ContextOptions } from '../application/navigation/context-options';
import type { Context } from '../application/navigation/contexts';
import { type ContextKind, enter } from '../application/navigation/opening';
import { showToast } from '../views/refusals';
import { ZEPView } from '../views/zep-view';

// Screens that the game doesn't have yet stand in the `later.ts` of their feature, with the operations that others
// call on them, so that every road leads somewhere:
//
//   export const BattleArena = standIn('Battle Arena', { render: opens('battle_arena_view') });

interface Opening extends ContextOptions {
  kind?: ContextKind;
}

const SOON = 'This part of the game is still to come.';

class StandIn extends ZEPView {
  declare title: string;

  show(context: Context, { kind = 'inline', ...options }: Opening): void {
    const header = this.framework.fetchView('header');
    if (header) header.setTitle(this.title);
    $('#game_content').html(`<p class="empty"><i class="icon-time"></i>${SOON}</p>`);
    enter(this, kind, context, options);
  }
}

type Made<Operations> = new () => Omit<StandIn, keyof Operations> & Operations;

export function standIn<Operations extends object>(title: string, operations: Operations): Made<Operations> {
  class Screen extends StandIn {}
  Object.assign(Screen.prototype, { title, ...operations });
  return Screen as unknown as Made<Operations>;
}

type Operation<Args extends unknown[]> = (...args: Args) => void;

/** An operation that opens the screen and enters its context. */
export const opens = (context: Context, opening: Opening = {}): Operation<[]> =>
  function (this: StandIn) {
    this.show(context, opening);
  };

/** One that opens something smaller than a screen, over whatever is there. */
export const tells = (): Operation<[]> => () => showToast('send', SOON);

/** One that changes nothing yet. */
export const ignores =
  <Args extends unknown[] = []>(): Operation<Args> =>
  () => {};
