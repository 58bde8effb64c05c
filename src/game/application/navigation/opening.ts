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

/** Marks a screen as the one that the player wants now, and says later whether it still is. */
export function startOpening(): () => boolean {
  const mark = { isAwaited: false };
  latestOpening = mark;
  return () => latestOpening === mark;
}

/** Whoever goes back while the next screen takes its time stays where they are. Whether there was one to call off. */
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
 * Asks for what another screen opens with:
 *
 *   load('load_battle_list/', Router.redirect);
 *
 * Nothing opens when the request fails, or when the player has gone elsewhere meanwhile: the last tap wins. One
 * without a connection counts as soon as there is one again.
 */
export async function load<P extends Path, K extends FieldOf<Answers[P]> = never, T = never>(
  path: P,
  show: (brought: Received<Answers[P], K, T>, answer: Answers[P]) => void,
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
 * The last step of a screen that has drawn itself: from now on it is where the player is, `close` takes it away when
 * they leave, and what is locked on it gets its lock.
 *
 *   enterContext(this, 'fullscreen', 'battle_response_view', { revertable_targets: ['profile_modal_view'] });
 *
 * A screen that is drawn again stays in its context. One of the page begins at its top: what keeps its place scrolls
 * there afterwards.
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
  // A card is there already.
  if (!el.closest('#page_wrapper') && !contexts?.layers.has(el)) {
    const goBack = () => OrrinMobile.revertContext(context);
    addLayer(screen, { close: goBack, leave: close, context, isScreen: kind !== 'modal' });
  }
  if (kind === 'inline') $('#page_wrapper').scrollTop(0);
  OrrinMobile.framework.notify('main_display_changed', 'app');
}
