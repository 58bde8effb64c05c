import $ from 'jquery';
import type { NoData } from '../../../framework/events';
import type { Answers, Path, View } from '../../../framework/names';
import type { RequestOptions } from '../../../framework/network';
import type { FieldOf, Received } from '../../views/refusals';
import { type AnswerOptions, ask, drawAnswer } from '../../views/requests';
import type { RoutedAnswer } from '../answers';
import { OrrinMobile } from '../orrin';
import { closeCallback } from './closing';
import type { ContextOptions } from './context-options';
import type { Context } from './contexts';
import { addLayer } from './layers';
import { showAnswerRefusal } from './router-answers';

declare module '../../../framework/events' {
  interface AppEvents {
    main_display_changed: NoData;
  }
}

let latestOpening = { isAwaited: false };

/**
 * Marks the start of opening a screen. Returns a function that tells whether it is still the latest one the player
 * wants.
 */
export function startOpening(): () => boolean {
  const mark = { isAwaited: false };
  latestOpening = mark;
  return () => latestOpening === mark;
}

/** Returns whether the next screen is still loading. */
export const isOpening = (): boolean => latestOpening.isAwaited;

/** Cancels the screen that is loading, so that the player stays where they are. Returns false if none was loading. */
export function cancelOpening(): boolean {
  if (!latestOpening.isAwaited || $('#loading_panel').hasClass('hide')) return false;
  const { framework } = OrrinMobile;
  startOpening();
  OrrinMobile.stopLoading();
  const footer = framework.fetchView('footer');
  if (footer) footer.updateHighlight();
  return true;
}

/**
 * Requests the content of another screen and opens it:
 *
 *   load('load_battle_list/', Router.redirect);
 *
 * Nothing opens if the request fails or the player has opened another screen in the meantime: the last tap wins. While
 * the player is offline, the request waits for the connection.
 */
export async function load<P extends Path, K extends FieldOf<Answers[P]> = never, T = never>(
  path: P,
  show: (content: Received<Answers[P], K, T>, answer: Answers[P]) => void,
  { expects, refused, ...options }: RequestOptions & AnswerOptions<Answers[P], K, T> = {},
): Promise<void> {
  const isLast = startOpening();
  const mark = latestOpening;
  const context = OrrinMobile.getCurrentContext();
  mark.isAwaited = true;
  const answer = await ask(path, { repeats: true, req_id: `Router :: ${path}`, ...options });
  if (answer !== undefined && isLast() && OrrinMobile.getCurrentContext() === context) {
    drawAnswer(answer, show, { expects, refused: refused ?? (() => showAnswerRefusal(answer as RoutedAnswer | null)) });
  }
  mark.isAwaited = false;
}

const KINDS = { inline: 'setInlineContext', modal: 'setModalContext', fullscreen: 'setFullscreenContext' } as const;
type ContextKind = keyof typeof KINDS;

/**
 * Call this last when a screen has drawn itself. It makes the screen the player's current context, registers `close`
 * for when they leave, and shows the locks of locked features:
 *
 *   enterContext(this, 'fullscreen', 'battle_response_view', { revertable_targets: ['profile_modal_view'] });
 *
 * A screen that is drawn again stays in its context. Inline screens start at the top: scroll afterwards to keep a
 * position.
 */
export function enterContext(
  screen: View & { el: Element; close?(): void },
  kind: ContextKind,
  context: Context,
  options?: ContextOptions,
): void {
  const { el, close } = screen;
  const callback = close && closeCallback(screen, close);
  const contexts = OrrinMobile.framework.fetchObject('context') || undefined;
  if (contexts?.isCurrentContext(context)) contexts.adopt(callback, options);
  else OrrinMobile[KINDS[kind]](context, callback, options);
  // Cards have already been added as layers.
  if (!el.closest('#page_wrapper') && !contexts?.layers.has(el)) {
    const goBack = () => OrrinMobile.revertContext(context);
    addLayer(screen, { close: goBack, leave: close, context, isScreen: kind !== 'modal' });
  }
  if (kind === 'inline') $('#page_wrapper').scrollTop(0);
  OrrinMobile.framework.notify('main_display_changed', 'app');
}
