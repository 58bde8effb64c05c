import $ from 'jquery';
import type { Callback } from '../../../framework/callback';
import type { Target } from '../../../framework/config';
import type { Framework } from '../../../framework/index';
import type { ContextOptions } from './context-options';
import { type Context, reload } from './contexts';
import { isLastScreenShown, keepLastScreen } from './last-screen';
import { Layers } from './layers';

declare module '../../../framework/names' {
  interface SharedObjects {
    context: ContextModel;
  }
}
declare module '../../../framework/events' {
  interface AppEvents {
    context_changed: { context: Context };
  }
}

type Kind = 'inline' | 'modal' | 'fullscreen';

/** An earlier context that the player can return to. */
interface PreviousContext {
  context: Context;
  type: Kind;
  callback?: Callback;
  reopen?: () => void;
  /** Runs when the player returns. */
  revert_cb?: Callback;
  revertable_targets: Context[] | false;
  /** The context whose screen was on the page at that time. */
  page: Context | false;
}

const FOOTER_LEVEL = 1500;
const TARGETS_WITH_BACK_BUTTON: Target[] = ['android', 'amazon-fireos'];

/**
 * Keeps track of where the player is, and of the way back. An inline context is a main screen, and a full-screen one
 * covers it. A modal one is a card over either and is forgotten as soon as the player leaves it. Everything else that
 * lies over a screen is a layer: going back closes the topmost layer first.
 *
 * A context can have a callback that closes it, and special ones for when a context of a certain kind follows.
 */
export class ContextModel {
  framework!: Framework;
  context_stack: PreviousContext[] = [];
  /** Contexts that are left without cleaning the page or reloading the screen below. */
  redirect_blacklist = new Set<Context>();

  current_context: Context | false = false;
  current_context_type: Kind | false = false;
  current_context_cb?: Callback;
  private currentReopen?: () => void;
  /** The context whose screen was drawn last, even if something covers it now. */
  private page: Context | false = false;
  incoming_inline_cb?: Callback;
  incoming_modal_cb?: Callback;
  incoming_fullscreen_cb?: Callback;
  /** Whether the player can return to the current context, and from which contexts. */
  revertable_context = true;
  revertable_targets: Context[] | false = false;

  readonly layers = new Layers();
  /** True while the player returns to a screen that isn't loaded yet. */
  private isReturning = false;
  /**
   * True while a close callback runs. Screens may leave their context when they close, but at that point it has been
   * left already.
   */
  private isLeaving = false;
  /** The context whose footer button is highlighted. Cards don't change it. */
  footer_highlight_context: Context | false = false;

  init(framework: Framework): void {
    this.framework = framework;
  }

  // --- entering a context

  setInlineContext(name: Context, callback?: Callback | null, options: ContextOptions = {}): void {
    if (options.clean_up) this.cleanupDOM();
    else if (this.current_context_type !== 'inline' && !options.dont_trigger_outgoing_cb) this.closeFor('inline');
    this.enter(name, 'inline', callback, options);
    this.updateHighlight();
    this.updateFooter();
  }

  setModalContext(name: Context, callback?: Callback | null, options: ContextOptions = {}): void {
    this.resetSoftContext();
    if (name !== this.current_context && !options.dont_trigger_outgoing_cb) this.close(this.incoming_modal_cb);
    this.enter(name, 'modal', callback, options);
    this.updateFooter();
  }

  setFullscreenContext(name: Context, callback?: Callback | null, options: ContextOptions = {}): void {
    const closes = name !== this.current_context && !options.dont_trigger_outgoing_cb;
    if (options.clean_up) this.cleanupDOM();
    else if (this.current_context_type === 'modal') this.closeFor('fullscreen');
    else if (this.current_context_type === 'fullscreen' && closes) this.close(this.incoming_fullscreen_cb);
    this.enter(name, 'fullscreen', callback, options);
    this.updateHighlight();
    this.updateFooter();
  }

  // --- soft contexts: panels and dropdown lists without an element that shows whether they are open

  get current_soft_context(): string | false {
    return this.layers.top?.name ?? false;
  }

  /** Adds a soft context. `close` defaults to the callback of the layer below. */
  setSoftContext(name: string, close = this.layers.top?.close): void {
    if (!TARGETS_WITH_BACK_BUTTON.includes(this.framework.currentTarget()) || name === this.current_soft_context)
      return;
    this.layers.add({ name, close });
  }

  /** Forgets all soft contexts, or only the named one, without closing them. */
  resetSoftContext(name?: string): void {
    this.layers.forget(name);
  }

  /** Makes this the only context, such as the home screen, from which there is no way back. */
  resetContext(name: Context): void {
    this.cleanupDOM();
    this.context_stack = [];
    this.redirect_blacklist.clear();
    this.revertable_context = true;
    this.revertable_targets = false;
    this.setCurrent(name, 'inline');
    this.page = name;
    this.resetSoftContext();
    this.updateHighlight();
    this.updateFooter();
    this.framework.notify('context_changed', 'app', { context: name });
  }

  /** Updates the current context. For screens that entered it before they were drawn, or that are drawn again. */
  adopt(callback?: Callback, options: ContextOptions = {}): void {
    const { current_context: name, current_context_type: kind } = this;
    if (!name || !kind) return;
    this.isReturning = false;
    this.setReturn(kind, options);
    this.setCurrent(name, kind, callback ?? this.current_context_cb, options);
    this.setPage(options);
    this.updateFooter();
  }

  // --- going back

  /**
   * Goes one step back: closes the topmost layer, or leaves the screen. If a name is given, it only leaves that
   * context. `skip` leaves the page and the screen as they are.
   */
  revertContext(nameToMatch?: Context | false, skip = false): void {
    if (this.isLeaving) return;
    const { top } = this.layers;
    if (top && (top.name || !nameToMatch)) {
      this.layers.close(top);
      return;
    }
    if (nameToMatch && nameToMatch !== this.current_context) return;
    const previous = this.findPrevious();
    if (previous) this.returnTo(previous, skip);
  }

  /** Leaves the context of a card that has been closed, unless the card lay on another one that is still open. */
  revertModalContext(): void {
    const { current_context, current_context_type, layers } = this;
    if (current_context_type !== 'modal' || layers.all.some(({ context }) => context === current_context)) return;
    this.revertContext(current_context);
  }

  redirect(): void {
    this.framework.log(`ContextModel :: Reloading ${this.current_context}`);
    if (this.currentReopen) this.currentReopen();
    else reload(this.current_context);
  }

  // --- context names

  isCurrentContext(name: Context): boolean {
    return name === this.current_context;
  }

  setCurrentContext(name: Context): void {
    this.current_context = name;
    this.currentReopen = undefined;
  }

  deleteContext(name: Context): void {
    this.context_stack = this.context_stack.filter(({ context }) => context !== name);
  }

  /** Removes contexts that no longer exist from the way back, such as those of a guild that the player has left. */
  abandonContexts(names: readonly Context[]): void {
    for (const name of names) this.deleteContext(name);
    if (this.current_context && names.includes(this.current_context)) this.revertable_context = false;
  }

  // --- page and footer

  /** Closes everything that lies over the content. */
  cleanupDOM(): void {
    this.leaveLayers();
    // Unlike jQuery's `show`, this doesn't force a layout of the old screen.
    $('#game_content').css('display', '');
    $('#alert_container').hide();
    const footer = this.framework.fetchView('footer');
    if (footer) footer.setVisible();
  }

  updateFooter(): void {
    const { framework } = this;
    const footer = framework.fetchView('footer');
    if (!footer) return;
    const context = this.current_context || '';
    if (framework.config('context.footer_hidden_contexts').includes(context)) {
      footer.setHidden();
    } else {
      footer.setVisible();
      footer.updateHighlight();
    }
    footer.setZIndex(framework.config('context.footer_zindex_contexts')[context] ?? FOOTER_LEVEL);
  }

  /** Shows the name of the context to developers. */
  displayCurrentContext(name: Context | false): void {
    $('#context_debug').remove();
    const { framework } = this;
    if (name && framework.config('env') === 'dev' && framework.config('show_context') === 'true') {
      $('<div id="context_debug" class="absolute right-0 top-0"></div>').text(name).prependTo('#mobile_wrapper');
    }
  }

  /** Does nothing if this is the current context, even if the kind differs. */
  private enter(name: Context, kind: Kind, callback: Callback | null | undefined, options: ContextOptions): void {
    const wasReturning = this.isReturning;
    this.isReturning = false;
    if (name === this.current_context) return;
    if (kind !== 'modal' && !options.dont_trigger_outgoing_cb) this.leaveLayers();
    // The player went back to a screen that no longer exists, so the one before it opened instead. Remove that one from
    // the stack, or going back would lead there again.
    if (wasReturning && this.context_stack.at(-1)?.context === name) this.context_stack.pop();
    else this.remember(options.revert_cb);
    this.setReturn(kind, options);
    this.setCurrent(name, kind, callback ?? undefined, options);
    this.setPage(options);
    this.framework.notify('context_changed', 'app', { context: name });
  }

  private setReturn(kind: Kind, options: ContextOptions): void {
    this.revertable_context = kind === 'inline' || (kind === 'fullscreen' && options.revertable !== false);
    this.revertable_targets = (kind === 'fullscreen' && options.revertable_targets) || false;
  }

  private remember(revert_cb?: Callback): void {
    const { current_context: context, current_context_type: type } = this;
    if (!context || !type || !this.revertable_context) return;
    const { current_context_cb: callback, currentReopen: reopen, revertable_targets, page } = this;
    this.context_stack.push({ context, type, callback, reopen, revert_cb, revertable_targets, page });
  }

  private setCurrent(name: Context, kind: Kind, callback?: Callback, options: ContextOptions = {}): void {
    this.framework.log(`ContextModel :: From ${this.current_context} to ${name} (${kind})`);
    this.current_context = name;
    this.current_context_type = kind;
    this.current_context_cb = callback;
    this.currentReopen = options.reopen;
    this.incoming_inline_cb = options.inline_cb;
    this.incoming_modal_cb = options.modal_cb;
    this.incoming_fullscreen_cb = options.fullscreen_cb;
    if (options.prevent_redirect) this.redirect_blacklist.add(name);
    this.displayCurrentContext(name);
  }

  private setPage({ prevent_redirect }: ContextOptions): void {
    if (this.current_context_type !== 'modal' && !prevent_redirect) this.page = this.current_context;
  }

  /** Closes the current context, preferably with its callback for the kind of the next one. */
  private closeFor(kind: Kind): void {
    this.close(this[`incoming_${kind}_cb`] ?? this.current_context_cb);
  }

  private close(callback?: Callback): void {
    this.whileLeaving(() => callback?.execute());
  }

  private leaveLayers(): void {
    this.whileLeaving(() => this.layers.closeForNextScreen());
  }

  private whileLeaving(close: () => void): void {
    this.isLeaving = true;
    close();
    this.isLeaving = false;
  }

  /** Returns the context to go back to. If there is none, the home screen opens. */
  private findPrevious(): PreviousContext | undefined {
    for (let entry = this.context_stack.pop(); entry; entry = this.context_stack.pop()) {
      if (entry.context === this.current_context) continue;
      const { revertable_targets } = entry;
      // Cards and full-screen contexts only cover the previous screen, so the player can always return to it.
      if (this.current_context_type !== 'inline' || !revertable_targets) return entry;
      if (this.current_context && revertable_targets.includes(this.current_context)) return entry;
      this.close(entry.callback);
    }
    if (this.current_context === 'initial_login_view') return undefined;
    this.setCurrentContext('home_view');
    this.redirect();
    return undefined;
  }

  private returnTo(entry: PreviousContext, skip: boolean): void {
    const { current_context: left, current_context_type: leftType, current_context_cb: close } = this;
    this.revertable_context = true;
    this.revertable_targets = entry.revertable_targets;
    this.setCurrent(entry.context, entry.type, entry.callback, { reopen: entry.reopen });
    const restoreLastScreen = keepLastScreen();
    this.close(close);
    // The previous screen is still on the page, unless a link in the chat has replaced it.
    const isBelow = left && this.redirect_blacklist.has(left) && entry.page === this.page;
    // If the player opened the card while the screen below it was loading, that screen has to be loaded again.
    const isCardOnly = leftType === 'modal' && !isLastScreenShown();
    if (!isCardOnly && !skip && !isBelow) {
      this.cleanupDOM();
      this.isReturning = true;
      this.redirect();
      restoreLastScreen();
    }
    entry.revert_cb?.execute();
    this.updateHighlight();
    this.updateFooter();
    this.framework.notify('context_changed', 'app', { context: entry.context });
  }

  private updateHighlight(): void {
    const { current_context } = this;
    const hasButton = current_context && current_context in this.framework.config('context.footer_icon_contexts');
    this.footer_highlight_context = hasButton && current_context;
  }
}
